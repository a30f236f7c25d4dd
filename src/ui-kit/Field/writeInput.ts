import type { EditValue } from '@/lib/numbers';

/**
 * Puts a corrected text into the input at once, with its caret: when React wrote it later, the
 * caret would jump to the end.
 */
export function writeInput(input: HTMLInputElement, { text, start, end }: EditValue) {
  if (input.value === text) return;
  input.value = text;
  input.setSelectionRange(start, end);
}
