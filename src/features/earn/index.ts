import type { AccountPages } from '@/views/assets';

export { routes } from './routes';

export const accountPages: AccountPages = {
  earn: async () => (await import('./account/EarnPage')).EarnPage,
};
