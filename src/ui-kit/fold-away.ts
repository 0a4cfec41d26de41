/** Shrinks a row before it is removed, so that the rows below it don't jump. The focus goes on to the next one. */
export async function foldAway(row: HTMLElement): Promise<void> {
  if (!matchMedia('(prefers-reduced-motion: reduce)').matches) await shrink(row);
  if (!row.contains(document.activeElement)) return;
  const next = row.nextElementSibling ?? row.previousElementSibling;
  const place = next?.querySelector('button') ?? row.closest('.ion-page')?.querySelector('h1');
  place?.focus({ preventScroll: true });
}

async function shrink(row: HTMLElement): Promise<void> {
  const { offsetHeight } = row;
  const { marginTop } = getComputedStyle(row);
  row.style.overflow = 'hidden';
  const frames = { height: [`${offsetHeight}px`, '0'], marginTop: [marginTop, '0'], opacity: [1, 0] };
  await row.animate(frames, { duration: 320, easing: 'cubic-bezier(0.2, 0.8, 0.2, 1)', fill: 'forwards' }).finished;
}
