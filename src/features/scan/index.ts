export { isCampaignLink, loginQrSign, readCampaignLink } from './codes';
export { openInternalTransfer, openQrScanner } from './openQrScanner';
export * from './queries';
export { routes } from './routes';
export { openScanned } from './scanAndOpen';
export { scanAndOpen } from './scanButton';
