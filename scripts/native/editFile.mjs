import { readFileSync, writeFileSync } from 'node:fs';

export function editFile(path, edit) {
  const before = readFileSync(path, 'utf8');
  const after = edit(before);
  if (after !== before) writeFileSync(path, after);
}

function checkAnchor(text, anchor) {
  if (!text.includes(anchor))
    throw new Error(`Editing the generated project failed: a file lacks the text "${anchor}"`);
  return anchor;
}

export const insertAfter = (text, anchor, addition) =>
  text.replace(checkAnchor(text, anchor), () => anchor + addition);

export const replaceText = (text, anchor, replacement) =>
  text.replace(checkAnchor(text, anchor), () => replacement);
