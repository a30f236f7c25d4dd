/*
 * Exposes the routes of earn and a tab page that loads on demand.
 */
import type { AssetsTabPages } from '@/views/assets';

export { routes } from './routes';

export const assetsTabPages = {
  earn: async () => (await import('./account/EarnPage')).EarnPage,
} satisfies Partial<AssetsTabPages>;
