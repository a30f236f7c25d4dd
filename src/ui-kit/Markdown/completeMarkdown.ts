import remend from 'remend';

const CODE = /^\s*(?:```|~~~)/;
const ROW = /^ {0,3}\|./;
const PART_OF_RULE = /^[\s|:-]*$/;

/**
 * Completes the header of an unfinished table. Markdown recognises a table only by the line below
 * its header.
 */
function closeTable(text: string): string {
  const lines = text.trimEnd().split('\n');
  const head = lines.findIndex((line) => ROW.test(line));
  const [names, rule = '', ...rest] = lines.slice(head);
  const isHalf = head >= 0 && rest.length === 0 && PART_OF_RULE.test(rule);
  if (!names || !isHalf || CODE.test(text)) return text;
  const columns = names
    .trim()
    .replace(/^\||\|$/g, '')
    .split('|').length;
  return [...lines.slice(0, head), names, `|${' --- |'.repeat(columns)}`].join('\n');
}

/** Completes unfinished syntax, such as "**bold", in a text that is still being written. */
export const completeMarkdown = (text: string): string =>
  remend(closeTable(text), { katex: false, images: false });
