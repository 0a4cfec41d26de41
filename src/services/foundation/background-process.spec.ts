import { BackgroundProcessProvider } from './background-process';

it('reports a process until each of its runs has ended', () => {
  vi.useFakeTimers();
  localStorage.setItem('backgroundProcess', '{"broken":');
  const background = new BackgroundProcessProvider();
  const reports: string[] = [];
  background.listenerCheckProcess.subscribe((report) => reports.push(report));
  background.startListenerCheckProcess();
  background.startListenerCheckProcess();

  background.backgroundProcessAdd('carga-noticias');
  background.backgroundProcessAdd('carga-noticias');
  background.backgroundProcessRemove('carga');
  for (const step of [() => {}, () => background.backgroundProcessRemove('carga-noticias')]) {
    step();
    vi.advanceTimersByTime(3000);
  }
  background.backgroundProcessRemove('carga-noticias');
  vi.advanceTimersByTime(3000);
  background.backgroundProcessAdd('otra');
  background.clear();
  vi.advanceTimersByTime(3000);
  expect(reports).toEqual(['process', 'process', 'clean', 'clean']);
  vi.useRealTimers();
});
