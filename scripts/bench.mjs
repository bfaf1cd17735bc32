// Measures what must stay quick, as ratios and counts, so that the machine does not matter.
import { buildFolder, buildWeb, ensurePackages, fail, findChromium, noChromium, run } from './tools.mjs';

await ensurePackages();
const env = { CHROMIUM_PATH: findChromium() ?? fail(noChromium), BUILD_FOLDER: buildFolder };
await buildWeb();
process.exit(await run('tsx', ['e2e/bench/index.ts'], { env }));
