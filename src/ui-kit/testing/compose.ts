import { cdp } from 'vitest/browser';

/**
 * Types into what has the focus as an input method does: all it composes comes anew with each key. What is
 * said, or taken from the keyboard's suggestions, comes `inWhole`.
 */
export async function compose(text: string, { inWhole = false } = {}) {
  for (let end = inWhole ? text.length : 1; end <= text.length; end++) {
    const place = { selectionStart: end, selectionEnd: end };
    await cdp().send('Input.imeSetComposition', { text: text.slice(0, end), ...place });
  }
  await cdp().send('Input.insertText', { text });
}
