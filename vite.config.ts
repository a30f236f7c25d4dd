import tailwindcss from '@tailwindcss/vite';
import react from '@vitejs/plugin-react';
import { defineConfig } from 'vite';
import { checkBrowserSupportPlugin } from './src/app/build/checkBrowserSupportPlugin.ts';
import { checkStylesPlugin } from './src/app/build/checkStylesPlugin.ts';
import { scriptPolicyPlugin } from './src/app/build/scriptPolicyPlugin.ts';
import { separatePagePlugin } from './src/app/build/separatePagePlugin.ts';
import { offlineAppPlugin } from './src/app/offline/offlineAppPlugin.ts';
import { compileEagerlyPlugin } from './src/app/start/compileEagerlyPlugin.ts';
import { connectEarlyPlugin } from './src/app/start/connectEarlyPlugin.ts';
import { preloadHomePlugin } from './src/app/start/preloadHomePlugin.ts';
import { textPacks } from './src/texts/build/textPacks.ts';

export default defineConfig({
  plugins: [
    react({ compiler: true }),
    tailwindcss(),
    textPacks(),
    connectEarlyPlugin(),
    preloadHomePlugin(),
    compileEagerlyPlugin(),
    separatePagePlugin('chart'),
    separatePagePlugin('window'),
    offlineAppPlugin(),
    scriptPolicyPlugin(),
    checkStylesPlugin(),
    checkBrowserSupportPlugin(),
  ],
  resolve: { tsconfigPaths: true },
  build: {
    target: 'es2023',
    sourcemap: true,
    license: { fileName: 'licences.json' },
    modulePreload: {
      polyfill: false,
      // Scripts preload only style sheets. The file names of all their dependencies would make up a
      // large part of the first script.
      resolveDependencies: (_, files, { hostType }) =>
        hostType === 'html' ? files : files.filter((file) => file.endsWith('.css')),
    },
    // Our modules have no side effects (see `treeshake`), so the unused exports of a folder's
    // `index.ts` aren't loaded.
    rolldownOptions: {
      onLog(level, log, handle) {
        // Nobody uses the source maps of style sheets, so hide the warnings about them.
        const isAboutStyles =
          log.code === 'SOURCEMAP_BROKEN' && log.plugin?.startsWith('@tailwindcss');
        if (!isAboutStyles) handle(level, log);
      },
      output: {
        // Short names, because the first script contains all of them.
        chunkFileNames: 'assets/[name]-[hash:7].js',
        codeSplitting: {
          groups: [
            // Keeps the routes of the features out of the first script, which contains the tabs but
            // doesn't need the routes to other pages yet. `kline` is left out here: its routes
            // import more code, and aren't in the first script anyway.
            {
              name: 'pages',
              test: /features[\\/](?!kline)\w+[\\/]routes\.ts$/,
              includeDependenciesRecursively: false,
              priority: 5,
            },
            { name: 'start', tags: ['$initial'], priority: 4 },
            // One file for each part of the first tab. Otherwise the code that it shares with other
            // pages would be split into twenty files. The first group is the tab itself, the second
            // its shortcuts with the query client, the third the rest.
            { name: 'home', test: /features[\\/]home[\\/]screens[\\/]HomeTab/, priority: 3 },
            {
              name: 'shortcuts',
              test: /features[\\/]home[\\/]entries[\\/]QuickEntryRow\.|http[\\/]createQueryClient/,
              priority: 2,
            },
            { name: 'below', test: /features[\\/]home[\\/]screens[\\/]deferredParts/, priority: 1 },
          ],
        },
      },
      treeshake: {
        moduleSideEffects: [{ test: /\/src\/(?!main\.tsx)[^?]*\.tsx?$/, sideEffects: false }],
      },
    },
  },
});
