import { cdp } from 'vitest/browser';

/**
 * Types into the focused field like an input method, which replaces the whole composed text with
 * each key. `inWhole` inserts the text in one step, like dictation or a keyboard suggestion.
 */
export async function typeWithIme(text: string, { inWhole = false } = {}) {
  for (let end = inWhole ? text.length : 1; end <= text.length; end++) {
    const place = { selectionStart: end, selectionEnd: end };
    await cdp().send('Input.imeSetComposition', { text: text.slice(0, end), ...place });
  }
  await cdp().send('Input.insertText', { text });
}
