import type { Plugin } from 'vite';

/** What Tailwind takes out, or puts something in the place of. No browser knows it. */
const UNFINISHED =
  /@(?:apply|config|custom-variant|plugin|reference|source|tailwind|theme|utility|variant)\b[^;{]*|--(?:alpha|spacing|theme)\([^)]*\)/;

export const unfinishedIn = (styles: string): string | undefined =>
  UNFINISHED.exec(styles)?.[0].trim();

/**
 * Fails when a style sheet would ship as it was written. Tailwind passes over whoever doesn't import
 * "tailwindcss/utilities": what he has of the theme would be lost without a word.
 */
export const finishedStyles = (): Plugin => ({
  name: 'finished-styles',
  apply: 'build',
  generateBundle: {
    order: 'post',
    handler(_, bundle) {
      for (const file of Object.values(bundle)) {
        if (file.type !== 'asset' || !file.fileName.endsWith('.css')) continue;
        const left = unfinishedIn(String(file.source));
        if (left) this.error(`${file.fileName} still has "${left}" in it`);
      }
    },
  },
});
