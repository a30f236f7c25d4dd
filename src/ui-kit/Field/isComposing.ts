import type { KeyboardEvent } from 'react';

/**
 * Returns whether the key belongs to an input method, as for typing Chinese. Safari ends the
 * composition before it reports the key that has ended it, so only the key code 229 shows that.
 */
export const isComposing = ({ nativeEvent, keyCode }: KeyboardEvent) =>
  nativeEvent.isComposing || keyCode === 229;
