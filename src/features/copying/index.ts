export { assetsTabPages, routes } from './routes';

/** Loads copy trading as a section of the futures page. */
export const copyTradingSection = async () => (await import('./CopyTradingTabs')).CopyTradingTabs;
