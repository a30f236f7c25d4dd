export { isCampaignLink, readCampaignLink } from './codes/campaignLink';
export { loginQrSign } from './codes/loginCode';
export { openInternalTransfer } from './openInternalTransfer';
export { openQrScanner } from './openQrScanner';
export * from './queries';
export { routes } from './routes';
export { openScanned } from './scanAndOpen';

/** For scan buttons, which stand on the first screen already. */
export const scanAndOpen = async () => (await import('./scanAndOpen')).scanAndOpen();
