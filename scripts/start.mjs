// npm start: whatever is missing is installed and built, then the sandbox serves the app.
import { bin, build, install, run } from './common.mjs';

install();
build();
process.exit(run(bin('tsx'), ['sandbox/main.ts']));
