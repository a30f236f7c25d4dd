import { refusals } from '../../http/refusals';
import { Content, get, type Route } from '../../http/route';
import type { Coin } from '../../markets/coins';
import { lettersOf } from './letterShapes';

const COLOURS = ['#3b6ef5', '#0f9f7a', '#d9822b', '#8a5cf6', '#d6456b', '#2a9bc4'];
const LIGHT = '#eef0f4';
const DARK = '#23272f';

/** Where the picture of a coin can be had, for a client that called the exchange by `host`. */
export const iconAddress = (host: string, coin: Coin) =>
  `http://${host}/static/coins/${coin.name.toLowerCase()}.png`;

/** A coin's own sign on a disc; its letters where there is no sign. */
async function iconOf({ name, tag }: Coin): Promise<string> {
  const { icons } = await import('@iconify-json/token-branded');
  const isCoin = tag !== 'stock' && tag !== 'index';
  const sign = isCoin && icons.icons[name.toLowerCase()]?.body;
  if (!sign) return disc(COLOURS[name.charCodeAt(1) % COLOURS.length] as string, lettersOf(name));
  return disc(
    isWhite(sign) ? DARK : LIGHT,
    `<g transform="translate(4.2 4.2) scale(.65)">${sign}</g>`,
  );
}

function isWhite(sign: string): boolean {
  const colours = sign.match(/#[0-9a-f]{3,6}\b/gi) ?? [];
  return colours.length > 0 && colours.every((colour) => /^#f+$/i.test(colour));
}

const disc = (colour: string, content: string) =>
  `<svg xmlns="http://www.w3.org/2000/svg" xmlns:xlink="http://www.w3.org/1999/xlink" viewBox="0 0 24 24"><circle cx="12" cy="12" r="12" fill="${colour}"/>${content}</svg>`;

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
    return new Content('image/png', drawing.render().asPng());
  }),
];
