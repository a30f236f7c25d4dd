import tailwindcss from '@tailwindcss/vite';
import { build, type Plugin, type ResolvedConfig, type Rolldown } from 'vite';
import { textPacks } from '../../texts/build/textPacks.ts';
import { checkBrowserSupportPlugin } from './checkBrowserSupportPlugin.ts';
import { checkStylesPlugin } from './checkStylesPlugin.ts';

/**
 * Builds a separate page, such as `chart.html` from `src/chartPage`. It shares no files with the
 * app: otherwise it would also load the app's first script, which starts the app.
 */
export const separatePagePlugin = (name: 'chart' | 'window'): Plugin => {
  let config: ResolvedConfig;
  return {
    name: `${name}-page`,
    apply: 'build',
    configResolved(resolved) {
      config = resolved;
    },
    async generateBundle(_, bundle) {
      const { minify, target } = config.build;
      const built = await build({
        configFile: false,
        root: config.root,
        mode: config.mode,
        logLevel: 'error',
        publicDir: false,
        plugins: [tailwindcss(), textPacks(), checkStylesPlugin(), checkBrowserSupportPlugin()],
        resolve: { tsconfigPaths: true },
        build: {
          minify,
          target,
          write: false,
          license: { fileName: `${name}.licences.json` },
          modulePreload: false,
          rolldownOptions: {
            input: `${name}.html`,
            // Only the page's main script has side effects, so unused modules can be left out.
            treeshake: {
              moduleSideEffects: [
                {
                  test: new RegExp(`/src/(?!${name}Page/main)[^?]*\\.tsx?$`),
                  sideEffects: false,
                },
              ],
            },
          },
        },
      });
      for (const file of (built as Rolldown.RolldownOutput).output) {
        if (file.fileName in bundle) continue;
        const source = file.type === 'chunk' ? file.code : file.source;
        this.emitFile({ type: 'asset', fileName: file.fileName, source });
      }
    },
  };
};
