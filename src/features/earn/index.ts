import type { AssetsTabPages } from '@/views/assets';

export { routes } from './routes';

export const assetsTabPages: AssetsTabPages = {
  earn: async () => (await import('./account/EarnPage')).EarnPage,
};
