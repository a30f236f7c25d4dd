export { whenPriceShown } from './whenPriceShown';

export const homeTab = async () => (await import('./screens/HomeTab')).openHomeTab();
