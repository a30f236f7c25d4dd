import type { Plugin } from 'vite';

/** Nearly all that these bring runs before the first price is there. */
const CHUNKS = ['index', 'home'];
const HINT = '//# allFunctionsCalledOnLoad\n';

/**
 * Has Chromium compile the first scripts as a whole and beside the main thread, not function by
 * function while they run. It reads the hint in the first line only.
 */
export const compileAtOnce = (): Plugin => ({
  name: 'compile-at-once',
  apply: 'build',
  generateBundle: {
    // After the build itself has put its own first line there.
    order: 'post',
    handler(_, bundle) {
      for (const chunk of Object.values(bundle)) {
        if (chunk.type !== 'chunk' || !CHUNKS.includes(chunk.name)) continue;
        chunk.code = HINT + chunk.code;
        const map = bundle[`${chunk.fileName}.map`];
        if (map?.type === 'asset')
          map.source = String(map.source).replace('"mappings":"', '"mappings":";');
      }
    },
  },
});
