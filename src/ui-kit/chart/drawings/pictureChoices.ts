/*
 * Holds the fixed pictures as plain data: emoji as a flat list, stickers and icons as tables
 * looked up by key. Nothing here draws. Each icon is a single path string whose inner outlines cut
 * holes under the even-odd rule. In `target`, with circles of radius 10, 7 and 4, a spot between 4
 * and 7 lies inside two outlines and stays empty, while the middle lies inside three and is
 * filled.
 */
import type { Colour } from '../config/colour';

/**
 * The two spread rows flatten into one tuple of 30, so 🚀 has index 15. `as const` keeps each emoji
 * as a literal type.
 */
export const EMOJIS = [
  ...['😀', '😂', '😍', '😎', '🤔', '😱', '😭', '😡', '🤑', '🥳', '🙏', '👍', '👎', '👏', '💪'],
  ...['🚀', '🌕', '🔥', '💎', '💰', '📈', '📉', '🐂', '🐻', '🐳', '🎯', '⚠️', '🛑', '💥', '⏰'],
] as const;

interface Sticker {
  readonly emoji: string;
  readonly word: string;
  /**
   * Eight hex digits with the opacity last: `#651fffff` is the colour `651fff` at full opacity
   * `ff`.
   */
  readonly colour: Colour;
}

/**
 * The key is separate from the word shown: `dip` reads BUY THE DIP. An emoji needn't occur in
 * `EMOJIS` either, as 🛒 doesn't.
 */
export const STICKERS: Readonly<Record<string, Sticker>> = {
  moon: { emoji: '🚀', word: 'TO THE MOON', colour: '#651fffff' },
  bull: { emoji: '🐂', word: 'BULL', colour: '#0a9d62ff' },
  bear: { emoji: '🐻', word: 'BEAR', colour: '#d9363eff' },
  hodl: { emoji: '💎', word: 'HODL', colour: '#1976d2ff' },
  whale: { emoji: '🐳', word: 'WHALE', colour: '#0277bdff' },
  fomo: { emoji: '😱', word: 'FOMO', colour: '#e65100ff' },
  dip: { emoji: '🛒', word: 'BUY THE DIP', colour: '#00796bff' },
  rekt: { emoji: '💥', word: 'REKT', colour: '#b71c1cff' },
  profit: { emoji: '🤑', word: 'PROFIT', colour: '#2e7d32ff' },
};

/** SVG paths on a grid of 24 by 24, to be filled by the even-odd rule. */
export const ICONS: Readonly<Record<string, string>> = {
  star: 'M12 2l3.1 6.3 6.9 1-5 4.9 1.2 6.8-6.2-3.2L5.8 21 7 14.2 2 9.3l6.9-1z',
  heart: 'M12 21S3 15.3 3 8.8a4.8 4.8 0 0 1 9-2.5 4.8 4.8 0 0 1 9 2.5C21 15.3 12 21 12 21z',
  bolt: 'M13 2L4 14h6l-1 8 9-12h-6z',
  flame:
    'M12 2c1 4 6 6.5 6 12a6 6 0 0 1-12 0c0-2.5 1.2-4 2.2-5.2.3 1.6 1 2.4 1.8 2.7C9.6 8 10.3 4.6 12 2z',
  crown: 'M3 7l4.5 4L12 4l4.5 7L21 7l-2 10H5zM5 18.5h14V21H5z',
  gem: 'M6 3h12l4 6-10 12L2 9z',
  target:
    'M12 2a10 10 0 1 0 0 20 10 10 0 0 0 0-20zM12 5a7 7 0 1 1 0 14 7 7 0 0 1 0-14zM12 8a4 4 0 1 0 0 8 4 4 0 0 0 0-8z',
  check:
    'M12 2a10 10 0 1 0 0 20 10 10 0 0 0 0-20zM10.6 16.4l-4.2-4.2 1.5-1.5 2.7 2.7 5.6-5.6 1.5 1.5z',
  cross:
    'M12 2a10 10 0 1 0 0 20 10 10 0 0 0 0-20zM16.2 14.8l-1.4 1.4-2.8-2.8-2.8 2.8-1.4-1.4 2.8-2.8-2.8-2.8 1.4-1.4 2.8 2.8 2.8-2.8 1.4 1.4-2.8 2.8z',
  warning: 'M12 2.5L1.5 21h21zM11 9h2v6h-2zM11 16.5h2v2h-2z',
  bell: 'M12 2a1.5 1.5 0 0 0-1.5 1.6 6.5 6.5 0 0 0-5 6.4v5l-2 3v1h17v-1l-2-3v-5a6.5 6.5 0 0 0-5-6.4A1.5 1.5 0 0 0 12 2zM9.5 20a2.5 2.5 0 0 0 5 0z',
  lock: 'M12 2a5 5 0 0 0-5 5v3H5v12h14V10h-2V7a5 5 0 0 0-5-5zM9 10V7a3 3 0 0 1 6 0v3z',
  eye: 'M12 5C6 5 2 12 2 12s4 7 10 7 10-7 10-7-4-7-10-7zM12 8a4 4 0 1 1 0 8 4 4 0 0 1 0-8z',
  pin: 'M12 2a7 7 0 0 0-7 7c0 5 7 13 7 13s7-8 7-13a7 7 0 0 0-7-7zM12 6.5a2.5 2.5 0 1 1 0 5 2.5 2.5 0 0 1 0-5z',
  clock: 'M12 2a10 10 0 1 0 0 20 10 10 0 0 0 0-20zM11 6h2v5.6l3.7 3.7-1.4 1.4L11 12.4z',
};
