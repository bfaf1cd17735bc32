// Measures what must stay quick, as ratios and counts, so that the machine does not matter.
import { buildFolder, buildWeb, ensureChromium, ensurePackages, run } from './tools.mjs';

await ensurePackages();
const env = { CHROMIUM_PATH: ensureChromium(), BUILD_FOLDER: buildFolder };
await buildWeb();
process.exit(await run('tsx', ['e2e/bench/index.ts'], { env }));
