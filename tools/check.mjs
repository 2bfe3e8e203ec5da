import { checkCompiled } from './compiled.mjs';
import { checkLayers } from './layers.mjs';
import { step, tool } from './steps.mjs';

/** Types for the phone, the browser twins and the server, the React Compiler, then the linter. */
const types = { phone: 'tsconfig.json', browser: 'tsconfig.web.json', server: 'server/tsconfig.json' };
for (const [place, project] of Object.entries(types)) {
  await step(`Checking the types of the ${place}`, () => tool('tsc', ['--noEmit', '-p', project]));
}
await step('Checking what the React Compiler reads', checkCompiled);
await step('Checking what looks at what', checkLayers);
await step('Checking the style', () => tool('biome', ['check', '--error-on-warnings', '.']));
