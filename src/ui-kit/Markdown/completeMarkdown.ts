import remend from 'remend';

const CODE_FENCE = /^\s*(?:```|~~~)/;
const TABLE_ROW = /^ {0,3}\|./;
const PART_OF_SEPARATOR = /^[\s|:-]*$/;

/**
 * Completes the header of an unfinished table. Markdown recognises a table only by the line below
 * its header.
 */
function completeTableHeader(text: string): string {
  const lines = text.trimEnd().split('\n');
  const headerIndex = lines.findIndex((line) => TABLE_ROW.test(line));
  const [header, separator = '', ...rest] = lines.slice(headerIndex);
  const isUnfinished = headerIndex >= 0 && rest.length === 0 && PART_OF_SEPARATOR.test(separator);
  if (!header || !isUnfinished || CODE_FENCE.test(text)) return text;
  const columns = header
    .trim()
    .replace(/^\||\|$/g, '')
    .split('|').length;
  return [...lines.slice(0, headerIndex), header, `|${' --- |'.repeat(columns)}`].join('\n');
}

/** Completes unfinished syntax, such as "**bold", in a text that is still being written. */
export const completeMarkdown = (text: string): string =>
  remend(completeTableHeader(text), { katex: false, images: false });
