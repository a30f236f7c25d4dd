export { recordPages, routes } from './routes';
export { selectAssetsTab } from './tabs/chosenTab';

export const assetsTab = async () => (await import('./screens/AssetsTab')).AssetsTab;
