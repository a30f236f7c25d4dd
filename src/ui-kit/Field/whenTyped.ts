import type { ChangeEvent, CompositionEvent, InputEvent as ReactInputEvent } from 'react';

/**
 * For an input whose text is corrected. What an input method is still composing is its own until it is
 * done, and stays as it is: corrected under its hands, 12 comes as 112. Safari takes it out then, and puts
 * it in again as a whole: who heard that the input is empty would fill it meanwhile.
 */
export const whenTyped = (take: (input: HTMLInputElement, isComposing: boolean) => void) => ({
  onInputCapture(event: ReactInputEvent<HTMLInputElement>) {
    if (event.nativeEvent.inputType === 'deleteCompositionText') event.stopPropagation();
  },
  onChange: ({ currentTarget, nativeEvent }: ChangeEvent<HTMLInputElement>) =>
    take(currentTarget, (nativeEvent as InputEvent).isComposing),
  onCompositionEnd: ({ currentTarget }: CompositionEvent<HTMLInputElement>) =>
    take(currentTarget, false),
});
