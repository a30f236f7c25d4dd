import type { Plugin } from 'vite';

/** Tailwind syntax that the build removes or replaces. Browsers don't understand it. */
const TAILWIND_SYNTAX =
  /@(?:apply|config|custom-variant|plugin|reference|source|tailwind|theme|utility|variant)\b[^;{]*|--(?:alpha|spacing|theme)\([^)]*\)/;

export const findTailwindSyntax = (styles: string): string | undefined =>
  TAILWIND_SYNTAX.exec(styles)?.[0].trim();

/**
 * Fails the build if a style sheet still contains Tailwind syntax. Tailwind silently skips style
 * sheets that don't import "tailwindcss/utilities", and their theme values would be missing.
 */
export const checkStylesPlugin = (): Plugin => ({
  name: 'finished-styles',
  apply: 'build',
  generateBundle: {
    order: 'post',
    handler(_, bundle) {
      for (const file of Object.values(bundle)) {
        if (file.type !== 'asset' || !file.fileName.endsWith('.css')) continue;
        const syntax = findTailwindSyntax(String(file.source));
        if (syntax) this.error(`${file.fileName} still contains Tailwind syntax: ${syntax}`);
      }
    },
  },
});
