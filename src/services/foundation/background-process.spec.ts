/*
 * Moves a fake clock through three-second ticks and compares the reports and `idle` with the
 * stored list.
 */
import { BackgroundProcessProvider } from './background-process';

it('reports a process as running until it was removed as often as it was added', () => {
  vi.useFakeTimers();
  // Text that can't be parsed counts as an empty list, so the first add starts from nothing.
  localStorage.setItem('backgroundProcess', '{"broken":');
  const background = new BackgroundProcessProvider();
  const reports: string[] = [];
  background.listenerCheckProcess.subscribe((report) => reports.push(report));
  background.startListenerCheckProcess();
  background.startListenerCheckProcess();

  background.backgroundProcessAdd('carga-noticias');
  background.backgroundProcessAdd('carga-noticias');
  // Removes nothing, because the name must equal everything before an entry's last hyphen, here
  // "carga-noticias".
  background.backgroundProcessRemove('carga');
  let idle = false;
  background.idle.subscribe(() => (idle = true));
  for (const step of [() => {}, () => background.backgroundProcessRemove('carga-noticias')]) {
    step();
    vi.advanceTimersByTime(3000);
    expect(idle).toBe(false);
  }
  background.backgroundProcessRemove('carga-noticias');
  vi.advanceTimersByTime(3000);
  expect(idle).toBe(true);
  background.idle.subscribe(() => (idle = false)); // emits immediately
  expect(idle).toBe(false);
  background.backgroundProcessAdd('otra');
  background.clear();
  vi.advanceTimersByTime(3000);
  // Four ticks give four reports. If the second start had kept the first timer, there would be
  // eight.
  expect(reports).toEqual(['process', 'process', 'clean', 'clean']);
});
