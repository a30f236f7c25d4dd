import { cdp } from 'vitest/browser';

/**
 * Types into the focused field like an input method, which replaces the whole composed text with
 * each key. `inOneStep` inserts the text in one step, like dictation or a keyboard suggestion.
 */
export async function typeWithIme(text: string, { inOneStep = false } = {}) {
  for (let end = inOneStep ? text.length : 1; end <= text.length; end++) {
    const selection = { selectionStart: end, selectionEnd: end };
    await cdp().send('Input.imeSetComposition', { text: text.slice(0, end), ...selection });
  }
  await cdp().send('Input.insertText', { text });
}
