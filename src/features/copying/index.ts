import type { AssetsTabPages } from '@/views/assets';

export { routes } from './routes';

/** For the futures page, which shows it beside its contracts. */
export const copyTradingSection = async () =>
  (await import('./CopyTradingSection')).CopyTradingSection;

export const assetsTabPages: AssetsTabPages = {
  copying: async () => (await import('./AccountPage')).AccountPage,
};
