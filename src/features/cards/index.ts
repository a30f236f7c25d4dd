import type { AssetsTabPages } from '@/views/assets';

export { routes } from './routes';

export const assetsTabPages: AssetsTabPages = {
  cards: async () => (await import('./home/CardHome')).CardHome,
};
