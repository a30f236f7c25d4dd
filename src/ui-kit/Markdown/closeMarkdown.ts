import remend from 'remend';

const CODE = /^\s*(?:```|~~~)/;
const ROW = /^ {0,3}\|./;
const PART_OF_RULE = /^[\s|:-]*$/;

/** The first rows of a table are one only once the line below its head is there. */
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

/** Of a text that is still being written: closes what is only half there. */
export const closeMarkdown = (text: string): string =>
  remend(closeTable(text), { katex: false, images: false });
