import type { ChangeEvent, CompositionEvent } from 'react';

/**
 * For an input whose text is corrected. What an input method is still composing is its own until it is
 * done, and stays as it is: corrected under its hands, 12 comes as 112.
 */
export const whenTyped = (take: (input: HTMLInputElement, isComposing: boolean) => void) => ({
  onChange: ({ currentTarget, nativeEvent }: ChangeEvent<HTMLInputElement>) =>
    take(currentTarget, (nativeEvent as InputEvent).isComposing),
  onCompositionEnd: ({ currentTarget }: CompositionEvent<HTMLInputElement>) =>
    take(currentTarget, false),
});
