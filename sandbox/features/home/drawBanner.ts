import { readFileSync } from 'node:fs';
import { inLanguage, isRtlLanguage, type ServerText } from '../../http/inLanguage';
import { RawResponse } from '../../http/route';

export interface Banner {
  readonly title: ServerText;
  readonly text: ServerText;
  readonly colours: readonly [string, string];
  /** SVG elements of the drawing beside the text, 120 × 128. */
  readonly drawing: string;
}

interface BannerOptions {
  /** Value of the `language` header. */
  readonly lang: string | undefined;
  /** Height, for a width of 350. */
  readonly height?: number;
  /** Opacity of a black layer over the background, from 0 to 1. */
  readonly shade?: number;
}

/**
 * An SVG image can only use fonts that are installed on the phone. Some phones have none for Khmer,
 * so the font is embedded.
 */
const khmerFontStyle = () => {
  const file = import.meta.resolve(
    '@fontsource-variable/noto-sans-khmer/files/noto-sans-khmer-khmer-wght-normal.woff2',
  );
  const font = readFileSync(new URL(file), 'base64');
  return `<style>@font-face{font-family:Own;src:url(data:font/woff2;base64,${font});font-weight:100 900}</style>`;
};

/** Height of the text and the drawing, which are centred in a higher banner. */
const DRAWN_HEIGHT = 128;
/**
 * Number of characters of font size 1 that fit beside the drawing. Longer lines get a smaller font.
 */
const LINE_LENGTH = 450;

export function drawBanner(
  banner: Banner,
  { lang, height = DRAWN_HEIGHT, shade = 0 }: BannerOptions,
) {
  const { title, text, colours, drawing } = banner;
  const headers = { language: lang };
  const isRightToLeft = isRtlLanguage(lang?.slice(0, 2) ?? '');
  const line = (words: ServerText, y: number, size: number, attributes: string) => {
    const translated = inLanguage({ headers }, words);
    const position = isRightToLeft ? 'x="330" direction="rtl"' : 'x="20"';
    return `<text ${position} y="${y}" font-size="${Math.min(size, LINE_LENGTH / translated.length)}" ${attributes}>${translated}</text>`;
  };
  return new RawResponse(
    'image/svg+xml',
    `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 350 ${height}">
  ${lang?.startsWith('km') ? khmerFontStyle() : ''}<defs><linearGradient id="g" x2="1" y2="1"><stop stop-color="${colours[0]}"/><stop offset="1" stop-color="${colours[1]}"/></linearGradient></defs>
  <rect width="350" height="${height}" fill="url(#g)"/><rect width="350" height="${height}" opacity="${shade}"/>
  <g transform="translate(0 ${(height - DRAWN_HEIGHT) / 2})">
  <g transform="translate(${isRightToLeft ? 8 : 222} 0)" fill="none" stroke="#fff" stroke-width="3" stroke-linecap="round" stroke-linejoin="round" opacity=".85">${drawing}</g>
  <g fill="#fff" font-family="Own, Manrope, PingFang SC, Noto Sans CJK SC, sans-serif">${line(title, 58, 17, 'font-weight="700"')}${line(text, 82, 12, 'opacity=".8"')}</g>
  </g>
</svg>`,
  );
}
