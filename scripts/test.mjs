// npm test: runs all checks, and installs what they need. The last line says how many passed and failed.
import { existsSync, readFileSync, rmSync } from 'node:fs';
import { bin, build, install, run } from './common.mjs';
import { findChromium } from './chromium.mjs';

install();
const chromium = findChromium();
let passed = 0;
let failed = 0;
const count = (ok) => (ok ? passed++ : failed++);

console.log('\n— Lint and types');
count(run('npm', ['run', '--silent', 'lint']) === 0);
count(run('npm', ['run', '--silent', 'types']) === 0);

console.log('\n— Sandbox');
count(run('npm', ['run', '--silent', 'test:sandbox']) === 0);

/** Runs a test tool and reads its results from a JSON file. A run that ends without this file counts as one failure. */
function counted(title, command, args, report, read, env = {}) {
  console.log(`\n— ${title}`);
  rmSync(report, { force: true });
  const code = run(command, args, env);
  const counts = existsSync(report) ? read(JSON.parse(readFileSync(report, 'utf8'))) : { passed: 0, failed: 0 };
  passed += counts.passed;
  failed += counts.failed || (code === 0 ? 0 : 1);
}

const unitReport = 'test-results/unit.json';
counted(
  'Unit tests',
  bin('ng'),
  ['test', '--reporters', 'default', '--reporters', 'json', '--output-file', unitReport],
  unitReport,
  (report) => ({ passed: report.numPassedTests, failed: report.numFailedTests }),
);

console.log('\n— Build');
build();
build('mqtt');
count(true);

const journeysReport = 'test-results/journeys.json';
counted(
  'Journeys in the browser',
  bin('playwright'),
  ['test', '--reporter=list,json'],
  journeysReport,
  (report) => ({ passed: report.stats.expected + report.stats.flaky, failed: report.stats.unexpected }),
  { CHROMIUM: chromium, PLAYWRIGHT_JSON_OUTPUT_NAME: journeysReport },
);

console.log(`\n${passed} passed, ${failed} failed`);
process.exit(failed ? 1 : 0);
