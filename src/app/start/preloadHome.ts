import type { Plugin } from 'vite';

/** Lets the page fetch the first tab beside the script that will ask for it. */
export const preloadHome = (): Plugin => ({
  name: 'preload-home',
  apply: 'build',
  transformIndexHtml: {
    order: 'post',
    handler(_, { path, bundle = {} }) {
      if (path !== '/index.html') return;
      const home = Object.values(bundle).find(
        (file) => file.type === 'chunk' && file.name === 'home',
      );
      if (home?.type !== 'chunk') throw new Error('The first tab is not in a file of its own');
      const attrs = { rel: 'modulepreload', crossorigin: true, href: `/${home.fileName}` };
      return [{ tag: 'link', attrs, injectTo: 'head' }];
    },
  },
});
