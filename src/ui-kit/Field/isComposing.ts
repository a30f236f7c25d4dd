import type { KeyboardEvent } from 'react';

/**
 * Whether an input method takes the key for itself, as in Chinese. Safari ends the composition before
 * the key that ends it, and only its number tells.
 */
export const isComposing = ({ nativeEvent, keyCode }: KeyboardEvent) =>
  nativeEvent.isComposing || keyCode === 229;
