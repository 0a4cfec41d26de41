// npm start: installs and builds what is missing, then starts the sandbox, which serves the app.
import { bin, build, install, run } from './common.mjs';

install();
build();
process.exit(run(bin('tsx'), ['sandbox/main.ts']));
