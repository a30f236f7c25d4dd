import type { AssetsTabPages } from '@/views/assets';

export { routes } from './routes';

export const assetsTabPages = {
  cards: async () => (await import('./home/CardHome')).CardHome,
} satisfies Partial<AssetsTabPages>;
