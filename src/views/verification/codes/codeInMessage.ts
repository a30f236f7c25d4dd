import { withPlainDigits } from '@/lib/numbers';

/** The code in the message that was copied with it; codes are often written with a gap. */
export const codeInMessage = (message: string): string =>
  withPlainDigits(message)
    .replace(/(?<=\d)[\s-](?=\d)/g, '')
    .match(/(?<!\d)\d{6}(?!\d)/)?.[0] ?? '';
