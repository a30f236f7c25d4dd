import { Lexer } from 'marked';

/** A text in its parts: paragraphs, lists, tables. */
export interface Blocks {
  readonly text: string;
  /** What follows changes nothing of these. */
  readonly finished: readonly string[];
  /** The last part, of which more may come. */
  readonly last: string;
}

const NOTHING: Blocks = { text: '', finished: [], last: '' };

/** Of a text that has grown, only what follows the parts finished `before` is looked at. */
export function splitBlocks(text: string, before = NOTHING): Blocks {
  const { finished, last } = text.startsWith(before.text) ? before : NOTHING;
  const known = finished.length > 0 ? before.text.length - last.length : 0;
  const blocks: string[] = [];
  for (const { type, raw } of new Lexer().blockTokens(text.slice(known))) {
    // Blank lines belong to what they follow: a list may go on after them.
    if (type === 'space') blocks.push((blocks.pop() ?? '') + raw);
    else blocks.push(raw);
  }
  const open = blocks.pop() ?? '';
  return { text, finished: [...finished, ...blocks], last: open };
}
