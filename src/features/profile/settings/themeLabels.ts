import type { ThemeMode } from '@/ui-kit/theme';

export const themeLabels: Readonly<Record<ThemeMode, string>> = {
  system: 'mine_themesSystem',
  light: 'mine_themesLight',
  dark: 'mine_themesDark',
};
