const PERSIAN = /\p{Script=Arabic}/u;

/** For words from elsewhere, which may be in another language than the app. */
export const directionOf = (text: string) => (PERSIAN.test(text) ? 'rtl' : 'ltr');
