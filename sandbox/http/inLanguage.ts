import type { Call } from './route';

export interface ServerText {
  en: string;
  zh: string;
}

/** Texts that the exchange writes itself come in the language that the client names. */
export const inLanguage = ({ headers }: Pick<Call, 'headers'>, text: ServerText): string =>
  String(headers.language ?? '').startsWith('zh') ? text.zh : text.en;
