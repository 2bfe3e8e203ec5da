import { readdirSync, readFileSync } from 'node:fs';
import { join, relative } from 'node:path';
import { transformAsync } from '@babel/core';
import { root, Stop } from './steps.mjs';

/**
 * The React Compiler leaves a component that it can't read as it is, without a word, and that component is
 * then drawn more often than needed. This names them.
 */
export async function checkCompiled() {
  const skipped = [];
  const logger = {
    logEvent(file, { kind, fnLoc, detail }) {
      if (kind !== 'CompileError' && kind !== 'PipelineError') return;
      const { start, end } = fnLoc;
      if (readFileSync(file, 'utf8').slice(start.index, end.index).includes("'use no memo'")) return;
      const reason = detail?.options?.reason ?? detail?.reason ?? detail;
      skipped.push(`${relative(root, file)}:${start.line}: ${reason}`);
    },
  };
  const files = readdirSync(join(root, 'src'), { recursive: true })
    .filter((file) => /\.tsx?$/.test(file) && !file.includes('.test.'))
    .map((file) => join('src', file));
  for (const file of files) {
    const filename = join(root, file);
    await transformAsync(readFileSync(filename, 'utf8'), {
      filename,
      babelrc: false,
      configFile: false,
      parserOpts: { plugins: ['typescript', 'jsx'] },
      plugins: [['babel-plugin-react-compiler', { logger }]],
    });
  }
  if (skipped.length > 0) throw new Stop(`the React Compiler skips\n  ${skipped.join('\n  ')}`);
}
