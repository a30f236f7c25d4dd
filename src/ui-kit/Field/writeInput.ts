import type { TextFieldValue } from '@/lib/numbers';

/**
 * Writes a corrected text and the caret position into the input immediately. If React did that
 * later, the caret would jump to the end.
 */
export function writeInput(input: HTMLInputElement, { text, start, end }: TextFieldValue) {
  if (input.value === text) return;
  input.value = text;
  input.setSelectionRange(start, end);
}
