// Measures performance as ratios and counts, which do not depend on the machine.
import { buildFolder, buildWeb, ensurePackages, fail, findChromium, noChromium, run } from './tools.mjs';

await ensurePackages();
const env = { CHROMIUM_PATH: findChromium() ?? fail(noChromium), BUILD_FOLDER: buildFolder };
await buildWeb();
process.exit(await run('tsx', ['e2e/bench/index.ts'], { env }));
