/** Shrinks a row before it is removed, so that the rows below it don't jump. */
export async function foldAway(row: HTMLElement): Promise<void> {
  if (matchMedia('(prefers-reduced-motion: reduce)').matches) return;
  const { offsetHeight } = row;
  const { marginTop } = getComputedStyle(row);
  row.style.overflow = 'hidden';
  const frames = { height: [`${offsetHeight}px`, '0'], marginTop: [marginTop, '0'], opacity: [1, 0] };
  await row.animate(frames, { duration: 320, easing: 'cubic-bezier(0.2, 0.8, 0.2, 1)', fill: 'forwards' }).finished;
}
