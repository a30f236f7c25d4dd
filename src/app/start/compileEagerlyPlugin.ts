import type { Plugin } from 'vite';

/** Chunks whose code runs almost completely before the first price is displayed. */
const CHUNKS = ['index', 'home'];
const HINT = '//# allFunctionsCalledOnLoad\n';

/**
 * Makes Chromium compile the first scripts completely and in the background, instead of function by
 * function while they run. Chromium reads the hint only in the first line.
 */
export const compileEagerlyPlugin = (): Plugin => ({
  name: 'compile-eagerly',
  apply: 'build',
  generateBundle: {
    // Runs after the build has added its own first line.
    order: 'post',
    handler(_, bundle) {
      for (const chunk of Object.values(bundle)) {
        if (chunk.type !== 'chunk' || !CHUNKS.includes(chunk.name)) continue;
        chunk.code = HINT + chunk.code;
        // Each ";" in a source map stands for a line, here for the line of the hint.
        const map = bundle[`${chunk.fileName}.map`];
        if (map?.type === 'asset')
          map.source = String(map.source).replace('"mappings":"', '"mappings":";');
      }
    },
  },
});
