const ARABIC_SCRIPT = /\p{Script=Arabic}/u;

/** Returns the writing direction of a text that may be in another language than the app. */
export const textDirectionOf = (text: string) => (ARABIC_SCRIPT.test(text) ? 'rtl' : 'ltr');
