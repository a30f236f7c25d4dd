export { isCampaignLink, readCampaignLink } from './codes/campaignLink';
export { loginQrSign } from './codes/loginCode';
export { openInternalTransfer } from './openInternalTransfer';
export { openQrScanner } from './openQrScanner';
export * from './queries';
export { routes } from './routes';
export { openScanned, scanAndOpen } from './scanAndOpen';
