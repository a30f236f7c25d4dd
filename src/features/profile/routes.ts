import type { FeatureRoutes } from '@/navigation';

export const routes: FeatureRoutes = {
  '/personal': async () => (await import('./screens/AccountHomeScreen')).AccountHomeScreen,
  '/personalAbout': async () => (await import('./screens/AboutScreen')).AboutScreen,
  '/licences': async () => (await import('./screens/LicencesScreen')).LicencesScreen,
  '/userInfo': async () => (await import('./screens/ProfileScreen')).ProfileScreen,
  '/userNickEdit': async () => (await import('./screens/NicknameScreen')).NicknameScreen,
  '/userAvatar': async () => (await import('./screens/AvatarScreen')).AvatarScreen,
  '/switchAccount': async () => (await import('./screens/SwitchAccountScreen')).SwitchAccountScreen,
  '/settings': async () => (await import('./screens/SettingsScreen')).SettingsScreen,
  '/themes': async () => (await import('./screens/ThemesScreen')).ThemesScreen,
  '/currency': async () => (await import('./screens/CurrencyScreen')).CurrencyScreen,
  '/settingsProxyScreen': async () => (await import('./screens/ProxyScreen')).ProxyScreen,
  '/settingsPushScreen': async () =>
    (await import('./screens/NotificationsScreen')).NotificationsScreen,
};
