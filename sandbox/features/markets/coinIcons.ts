import { refusals } from '../../http/refusals';
import { get, RawResponse, type Route } from '../../http/route';
import type { Coin } from '../../markets/coins';

/**
 * SVG paths of the capital letters, 6 × 8. Text would be missing from the icon on machines without
 * fonts.
 */
const LETTER_PATHS: Readonly<Record<string, string>> = {
  A: 'M0 8 3 0 6 8M1 5.4H5',
  B: 'M0 0V8H3.6A2.1 2.1 0 0 0 3.6 3.8H0 3.2A1.9 1.9 0 0 0 3.2 0Z',
  C: 'M6 1.6A3.4 4 0 1 0 6 6.4',
  D: 'M0 0V8H2A4 4 0 0 0 2 0Z',
  E: 'M5.4 0H0V8H5.4M0 4H4.6',
  F: 'M5.4 0H0V8M0 4H4.6',
  G: 'M6 1.6A3.4 4 0 1 0 6 6.4V4.2H3.6',
  H: 'M0 0V8M6 0V8M0 4H6',
  I: 'M3 0V8',
  J: 'M5 0V5.6A2.4 2.4 0 0 1 .4 6.4',
  K: 'M0 0V8M5.6 0 0 5M2 3.4 6 8',
  L: 'M0 0V8H5.2',
  M: 'M0 8V0L3 5 6 0V8',
  N: 'M0 8V0L6 8V0',
  O: 'M3 0A3 4 0 0 0 3 8 3 4 0 0 0 3 0',
  P: 'M0 8V0H3.4A2.3 2.3 0 0 1 3.4 4.6H0',
  Q: 'M3 0A3 4 0 0 0 3 8 3 4 0 0 0 3 0M3.8 5.8 6 8.4',
  R: 'M0 8V0H3.4A2.3 2.3 0 0 1 3.4 4.6H0M3 4.6 6 8',
  S: 'M5.6 1.4C4.4-.6.4-.4.5 2 .6 4.4 5.8 3.4 5.8 6 5.8 8.6 1 8.6 0 6.6',
  T: 'M0 0H6M3 0V8',
  U: 'M0 0V5A3 3 0 0 0 6 5V0',
  V: 'M0 0 3 8 6 0',
  W: 'M0 0 1.5 8 3 2.6 4.5 8 6 0',
  X: 'M0 0 6 8M6 0 0 8',
  Y: 'M0 0 3 4 6 0M3 4V8',
  Z: 'M0 0H6L0 8H6',
};

/** Distance between the left edges of two letters. */
const LETTER_DISTANCE = 8;

/** Returns the first three letters of a name as white SVG paths, centred in a 24 × 24 icon. */
function lettersOf(name: string): string {
  const letters = Array.from(name.slice(0, 3));
  const width = letters.length * LETTER_DISTANCE - 2;
  const shapes = letters.map(
    (letter, index) =>
      `<path transform="translate(${index * LETTER_DISTANCE})" d="${LETTER_PATHS[letter] ?? ''}"/>`,
  );
  return `<g transform="translate(12 12) scale(.64) translate(${-width / 2} -4)" fill="none" stroke="#fff" stroke-width="1.7" stroke-linecap="round" stroke-linejoin="round">${shapes.join('')}</g>`;
}

const COLOURS = ['#3b6ef5', '#0f9f7a', '#d9822b', '#8a5cf6', '#d6456b', '#2a9bc4'];
const DARK = '#23272f';
const WHITE = '#fff';

/**
 * Coins that are known by a logo with its own background, and the name of that logo in the icon
 * set.
 */
const LOGOS_WITH_BACKGROUND: Readonly<Record<string, string>> = {
  ARB: 'arbitrum-one',
  FET: 'fet',
  HYPE: 'hyper-evm',
  MKR: 'mkr',
  MOVE: 'movement',
  NEAR: 'near-protocol',
  POL: 'pol',
  RENDER: 'rndr',
};

/** Coins whose logo is already a disc, or a square that can be cropped to one. */
const ROUND_LOGOS: ReadonlySet<string> = new Set(['BONK', 'IMX', 'PEPE', 'SEI', 'USDC']);

/** Returns the URL of a coin's icon. `host` is the host to which the client sent its request. */
export const coinIconUrl = (host: string, coin: Coin) =>
  `http://${host}/static/coins/${coin.name.toLowerCase()}.png`;

/**
 * Returns the icon of a coin as SVG: its logo on a disc. Stocks, indices and coins without a logo
 * get their first letters.
 */
async function iconOf({ name, tag }: Coin): Promise<string> {
  const { icons } = await import('@iconify-json/token-branded');
  const findLogo = (key: string) => icons.icons[key]?.body;
  const isCoin = tag !== 'stock' && tag !== 'index';
  const background = findLogo(`${LOGOS_WITH_BACKGROUND[name]}-background`);
  const logo = background ?? findLogo(name.toLowerCase());
  if (!isCoin || !logo) {
    return disc(COLOURS[name.charCodeAt(1) % COLOURS.length] as string, lettersOf(name));
  }
  if (background) return disc(DARK, background);
  if (ROUND_LOGOS.has(name)) return disc(WHITE, scaled(logo, 1.36));
  const colour = onlyColourOf(logo);
  if (!colour) return disc(DARK, scaled(logo, 0.8));
  const white = `<g fill="${WHITE}">${logo.replace(HEX_COLOURS, WHITE)}</g>`;
  return disc(colour === WHITE ? DARK : colour, scaled(white, 0.8));
}

const HEX_COLOURS = /#[0-9a-f]{3,6}\b/gi;

/**
 * Returns the colour of a logo, or undefined if it has several. A logo that names no colour is
 * black: it is painted white on a dark disc instead.
 */
function onlyColourOf(logo: string): string | undefined {
  const colours = new Set(logo.match(HEX_COLOURS));
  return colours.size > 1 ? undefined : ([...colours][0] ?? DARK);
}

const scaled = (logo: string, scale: number) =>
  `<g transform="translate(12 12) scale(${scale}) translate(-12 -12)">${logo}</g>`;

const disc = (colour: string, content: string) =>
  `<svg xmlns="http://www.w3.org/2000/svg" xmlns:xlink="http://www.w3.org/1999/xlink" viewBox="0 0 24 24"><clipPath id="disc"><circle cx="12" cy="12" r="12"/></clipPath><g clip-path="url(#disc)"><path fill="${colour}" d="M0 0h24v24H0z"/>${content}</g></svg>`;

export const coinIconRoutes: readonly Route[] = [
  get('/static/coins/:file', async ({ exchange, params }) => {
    const coin = exchange.markets
      .coins()
      .find(({ name }) => `${name.toLowerCase()}.png` === params.file);
    if (!coin) throw refusals.notFound();
    const { Resvg } = await import('@resvg/resvg-js');
    const drawing = new Resvg(await iconOf(coin), {
      fitTo: { mode: 'width', value: 96 },
      font: { loadSystemFonts: false },
    });
    return new RawResponse('image/png', drawing.render().asPng());
  }),
];
