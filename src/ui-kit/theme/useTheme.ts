import { useStore } from 'zustand';
import { type Theme, theme } from './theme';

/** Only for what a style sheet can't do, such as drawing on a canvas. */
export const useTheme = (): Theme => useStore(theme);
