import type { Plugin } from 'vite';

/** Lets the page fetch the first tab, with its styles, beside the script that will ask for it. */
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
      const link = (rel: string, file: string) => ({
        tag: 'link',
        attrs: { rel, crossorigin: true, href: `/${file}` },
        injectTo: 'head' as const,
      });
      const styles = [...(home.viteMetadata?.importedCss ?? [])];
      return [
        link('modulepreload', home.fileName),
        ...styles.map((file) => link('stylesheet', file)),
      ];
    },
  },
});
