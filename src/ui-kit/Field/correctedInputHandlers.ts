import type { ChangeEvent, CompositionEvent, InputEvent as ReactInputEvent } from 'react';

/**
 * Event handlers for an input whose text the app corrects. `handleInput` must leave the text
 * alone while an input method is composing it, otherwise typing 12 results in 112. When a
 * composition ends, Safari deletes its text, then inserts it again. The deletion is hidden from the
 * app, which might fill the empty field in between.
 */
export const correctedInputHandlers = (
  handleInput: (input: HTMLInputElement, isComposing: boolean) => void,
) => ({
  onInputCapture(event: ReactInputEvent<HTMLInputElement>) {
    if (event.nativeEvent.inputType === 'deleteCompositionText') event.stopPropagation();
  },
  onChange: ({ currentTarget, nativeEvent }: ChangeEvent<HTMLInputElement>) =>
    handleInput(currentTarget, (nativeEvent as InputEvent).isComposing),
  onCompositionEnd: ({ currentTarget }: CompositionEvent<HTMLInputElement>) =>
    handleInput(currentTarget, false),
});
