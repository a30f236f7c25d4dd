import { Lexer } from 'marked';

/** Text split into blocks, such as paragraphs, lists and tables. */
export interface MarkdownBlocks {
  readonly text: string;
  /** Blocks that don't change when more text follows. */
  readonly finished: readonly string[];
  /** Last block, which may still grow. */
  readonly last: string;
}

const NOTHING: MarkdownBlocks = { text: '', finished: [], last: '' };

/**
 * Splits a text into blocks. If it has grown since `previous`, only the text after the finished
 * blocks is parsed.
 */
export function splitBlocks(text: string, previous = NOTHING): MarkdownBlocks {
  const { finished, last } = text.startsWith(previous.text) ? previous : NOTHING;
  const parsedLength = finished.length > 0 ? previous.text.length - last.length : 0;
  const blocks: string[] = [];
  for (const { type, raw } of new Lexer().blockTokens(text.slice(parsedLength))) {
    // Blank lines belong to the block before them, as a list may continue after them.
    if (type === 'space') blocks.push((blocks.pop() ?? '') + raw);
    else blocks.push(raw);
  }
  const lastBlock = blocks.pop() ?? '';
  return { text, finished: [...finished, ...blocks], last: lastBlock };
}
