export { isCampaignLink, loginQrSign, readCampaignLink } from './codes';
export { openInternalTransfer, openQrScanner } from './openQrScanner';
export * from './queries';
export { routes } from './routes';
export { openScanned } from './scanAndOpen';

/** For scan buttons, which stand on the first screen already. */
export const scanAndOpen = async () => (await import('./scanAndOpen')).scanAndOpen();
