/**
 * Props for a scrollable element without focusable content, such as a wide table. Some browsers
 * can't scroll it with the keyboard otherwise. `<div {...keyboardScrollable}
 * className="overflow-x-auto">`
 */
export const keyboardScrollable = { tabIndex: 0 };
