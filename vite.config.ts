import tailwindcss from '@tailwindcss/vite';
import react from '@vitejs/plugin-react';
import { defineConfig } from 'vite';
import { finishedStyles } from './src/app/build/finishedStyles.ts';
import { oldBrowsers } from './src/app/build/oldBrowsers.ts';
import { pageApart } from './src/app/build/pageApart.ts';
import { scriptPolicy } from './src/app/build/scriptPolicy.ts';
import { offlineApp } from './src/app/offline/offlineApp.ts';
import { compileAtOnce } from './src/app/start/compileAtOnce.ts';
import { connectEarly } from './src/app/start/connectEarly.ts';
import { preloadHome } from './src/app/start/preloadHome.ts';
import { textPacks } from './src/texts/build/textPacks.ts';

export default defineConfig({
  plugins: [
    react({ compiler: true }),
    tailwindcss(),
    textPacks(),
    connectEarly(),
    preloadHome(),
    compileAtOnce(),
    pageApart('chart'),
    pageApart('window'),
    offlineApp(),
    scriptPolicy(),
    finishedStyles(),
    oldBrowsers(),
  ],
  resolve: { tsconfigPaths: true },
  build: {
    target: 'es2023',
    sourcemap: true,
    license: { fileName: 'licences.json' },
    modulePreload: {
      polyfill: false,
      // The names of what each screen needs would be a good part of the first script.
      resolveDependencies: (_, files, { hostType }) =>
        hostType === 'html' ? files : files.filter((file) => file.endsWith('.css')),
    },
    // Our modules only define things, so what a folder's index offers to others isn't loaded along.
    rolldownOptions: {
      onLog(level, log, handle) {
        // Nobody asks for the source maps of style sheets.
        const isOfStyles =
          log.code === 'SOURCEMAP_BROKEN' && log.plugin?.startsWith('@tailwindcss');
        if (!isOfStyles) handle(level, log);
      },
      output: {
        // The first script names them all.
        chunkFileNames: 'assets/[name]-[hash:7].js',
        codeSplitting: {
          groups: [
            // The features of the tabs are there at the start, but not what leads to their other
            // pages. That of the charts brings more along, and isn't there anyway.
            {
              name: 'pages',
              test: /features[\\/](?!kline)\w+[\\/]routes\.ts$/,
              includeDependenciesRecursively: false,
              priority: 5,
            },
            { name: 'start', tags: ['$initial'], priority: 4 },
            // In one piece each: what the parts of the first tab share with others would come as
            // twenty files. The tab itself, then its shortcuts with what keeps answers, then the rest.
            { name: 'home', test: /features[\\/]home[\\/]screens[\\/]HomeTab/, priority: 3 },
            {
              name: 'shortcuts',
              test: /features[\\/]home[\\/]entries[\\/]EntryRow\.|http[\\/]createQueryClient/,
              priority: 2,
            },
            { name: 'below', test: /features[\\/]home[\\/]screens[\\/]secondPart/, priority: 1 },
          ],
        },
      },
      treeshake: {
        moduleSideEffects: [{ test: /\/src\/(?!main\.tsx)[^?]*\.tsx?$/, sideEffects: false }],
      },
    },
  },
});
