import type { Plugin } from 'vite';

/** Makes the browser load the home tab's script in parallel with the main script. */
export const preloadHomePlugin = (): Plugin => ({
  name: 'preload-home',
  apply: 'build',
  transformIndexHtml: {
    order: 'post',
    handler(_, { path, bundle = {} }) {
      if (path !== '/index.html') return;
      const home = Object.values(bundle).find(
        (file) => file.type === 'chunk' && file.name === 'home',
      );
      if (home?.type !== 'chunk')
        throw new Error('Preloading the first tab failed: the build has no chunk named "home"');
      const attrs = { rel: 'modulepreload', crossorigin: true, href: `/${home.fileName}` };
      return [{ tag: 'link', attrs, injectTo: 'head' }];
    },
  },
});
