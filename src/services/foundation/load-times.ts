/** Measures of load times, which release builds don't take. */
export class MPerformanceProvider {
  static start(_name: string): void {}
  static measure(_name: string): void {}
}
