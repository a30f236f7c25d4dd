export const homeTab = async () => (await import('./screens/HomeTab')).HomeTab;
