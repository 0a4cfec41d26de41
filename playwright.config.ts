import { defineConfig } from '@playwright/test';
import { onPath } from './scripts/chromium.mjs';

/** Journeys can run at the same time, because each worker starts its own sandbox (see e2e/journey.ts). */
export default defineConfig({
  testDir: 'e2e',
  testMatch: '**/*.journey.ts',
  fullyParallel: true,
  workers: 4,
  // Long enough for a machine that is busy with other things.
  timeout: 90_000,
  expect: { timeout: 20_000 },
  forbidOnly: !!process.env['CI'],
  retries: process.env['CI'] ? 1 : 0,
  use: {
    viewport: { width: 390, height: 844 },
    hasTouch: true,
    isMobile: true,
    locale: 'es-MX',
    screenshot: 'only-on-failure',
    launchOptions: {
      executablePath: onPath(),
      args: ['--disable-background-networking', '--disable-component-update', '--disable-sync', '--no-first-run'],
    },
  },
});
