import type { AccountPages } from '@/views/assets';

export { routes } from './routes';

export const accountPages: AccountPages = {
  cards: async () => (await import('./home/CardHome')).CardHome,
};
