export { recordPages, routes } from './routes';
export { selectAssetsTab } from './tabs/selectedAssetsTab';

export const assetsTab = async () => (await import('./screens/AssetsTab')).AssetsTab;
