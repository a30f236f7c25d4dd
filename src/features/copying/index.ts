import type { AccountPages } from '@/views/assets';

export { routes } from './routes';

/** For the futures page, which shows it beside its contracts. */
export const copyTradingSection = async () =>
  (await import('./CopyTradingSection')).CopyTradingSection;

export const accountPages: AccountPages = {
  copying: async () => (await import('./AccountPage')).AccountPage,
};
