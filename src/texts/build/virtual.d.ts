declare module 'virtual:texts' {
  type Packs = Readonly<
    Record<string, () => Promise<{ default: Readonly<Record<string, string>> }>>
  >;

  /** Texts of the first page, by language. Each language is loaded on demand. */
  export const firstTexts: Packs;
  /** All other built-in texts. */
  export const otherTexts: Packs;
}
