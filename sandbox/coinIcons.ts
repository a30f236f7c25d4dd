import { Content, get, Refusal, type Route } from './http/route';
import type { Coin } from './markets/coins';

const SIZE = 24;
const COLOURS = ['#3b6ef5', '#0f9f7a', '#d9822b', '#8a5cf6', '#d6456b', '#2a9bc4'];

/** Where the picture of a coin can be had, for a client that called the exchange by `host`. */
export const iconAddress = (host: string, coin: Coin) =>
  `http://${host}/static/coins/${coin.name.toLowerCase()}.svg`;

/** A coin's own sign on a white disc; its letters where there is no sign. */
async function iconOf(name: string): Promise<string> {
  const { icons } = await import('@iconify-json/token-branded');
  const sign = icons.icons[name]?.body;
  if (sign) return disc('#fff', `<g transform="translate(4.2 4.2) scale(.65)">${sign}</g>`);
  const colour = COLOURS[name.charCodeAt(0) % COLOURS.length] as string;
  const letters = name.slice(0, 3).toUpperCase();
  return disc(
    colour,
    `<text x="12" y="14.8" fill="#fff" font-family="sans-serif" font-size="8" font-weight="700" text-anchor="middle">${letters}</text>`,
  );
}

const disc = (colour: string, content: string) =>
  `<svg xmlns="http://www.w3.org/2000/svg" xmlns:xlink="http://www.w3.org/1999/xlink" viewBox="0 0 ${SIZE} ${SIZE}"><circle cx="12" cy="12" r="12" fill="${colour}"/>${content}</svg>`;

export const coinIconRoutes: readonly Route[] = [
  get('/static/coins/:file', async ({ params }) => {
    const name = /^([a-z0-9]{1,16})\.svg$/.exec(params.file ?? '')?.[1];
    if (!name) throw new Refusal('404', 'Not found');
    return new Content('image/svg+xml', await iconOf(name));
  }),
];
