export const homeTab = async () => (await import('./screens/HomeTab')).HomeTab;
export const assetsTab = async () => (await import('./screens/AssetsTab')).AssetsTab;
