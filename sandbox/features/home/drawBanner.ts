import { inLanguage, type ServerText } from '../../http/inLanguage';
import { Content } from '../../http/route';

export interface Banner {
  readonly title: ServerText;
  readonly text: ServerText;
  readonly colours: readonly [string, string];
  /** What is drawn at its end, on a field of 120 by 128. */
  readonly drawing: string;
}

interface Look {
  /** As requests name it. */
  readonly lang: string | undefined;
  /** The width is 350. */
  readonly height?: number;
  /** Darkens it, from 0 to 1. */
  readonly shade?: number;
}

const DRAWN_HEIGHT = 128;

export function drawBanner(banner: Banner, { lang, height = DRAWN_HEIGHT, shade = 0 }: Look) {
  const { title, text, colours, drawing } = banner;
  const write = (words: ServerText) => inLanguage({ headers: { language: lang } }, words);
  return new Content(
    'image/svg+xml',
    `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 350 ${height}">
  <defs><linearGradient id="g" x2="1" y2="1"><stop stop-color="${colours[0]}"/><stop offset="1" stop-color="${colours[1]}"/></linearGradient></defs>
  <rect width="350" height="${height}" fill="url(#g)"/><rect width="350" height="${height}" opacity="${shade}"/>
  <g transform="translate(0 ${(height - DRAWN_HEIGHT) / 2})">
  <g transform="translate(222 0)" fill="none" stroke="#fff" stroke-width="3" stroke-linecap="round" stroke-linejoin="round" opacity=".85">${drawing}</g>
  <g fill="#fff" font-family="Manrope, PingFang SC, Noto Sans CJK SC, sans-serif"><text x="20" y="58" font-size="17" font-weight="700">${write(title)}</text><text x="20" y="82" font-size="12" opacity=".8">${write(text)}</text></g>
  </g>
</svg>`,
  );
}
