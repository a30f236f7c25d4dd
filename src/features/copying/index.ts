export { assetsTabPages, routes } from './routes';

/** For the futures page, which shows it beside its contracts. */
export const copyTradingSection = async () =>
  (await import('./CopyTradingSection')).CopyTradingSection;
