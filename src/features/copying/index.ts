import type { AssetsTabPages } from '@/views/assets';

export { routes } from './routes';

/** For the futures page, which shows it beside its contracts. */
export const copyTradingSection = async () =>
  (await import('./CopyTradingSection')).CopyTradingSection;

export const assetsTabPages = {
  copying: async () => (await import('./AccountPage')).AccountPage,
} satisfies Partial<AssetsTabPages>;
