import { useStore } from 'zustand';
import { type Theme, theme } from './theme';

/** For the few parts that can't leave the look to the style sheet. */
export const useTheme = (): Theme => useStore(theme);
