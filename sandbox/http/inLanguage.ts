import { traditionalWriter } from '@/texts/build/toTraditional';
import type { Call } from './route';

export interface ServerText {
  en: string;
  zh: string;
}

type Headers = Call['headers'];

const isTraditional = ({ language }: Headers) => /^zh-(HK|TW|MO|Hant)/i.test(String(language));

let toTraditional: Promise<(text: string) => string> | null = null;
let convert = (text: string) => text;

/** The dictionary takes a second to load, so it waits for somebody who reads traditional Chinese. */
export async function learnLanguage(headers: Headers) {
  if (!isTraditional(headers)) return;
  toTraditional ??= traditionalWriter();
  convert = await toTraditional;
}

/** Texts that the exchange writes itself come in the language that the client names. */
export function inLanguage({ headers }: Pick<Call, 'headers'>, text: ServerText): string {
  if (!String(headers.language ?? '').startsWith('zh')) return text.en;
  return isTraditional(headers) ? convert(text.zh) : text.zh;
}
