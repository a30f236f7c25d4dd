export { HomeTab } from './screens/HomeTab';

export const futuresTab = async () => (await import('./screens/FuturesTab')).FuturesTab;
export const assetsTab = async () => (await import('./screens/AssetsTab')).AssetsTab;
