declare module 'virtual:texts' {
  type Packs = Readonly<
    Record<string, () => Promise<{ default: Readonly<Record<string, string>> }>>
  >;

  /** What the first screen says, by language; a language is fetched when called for. */
  export const firstTexts: Packs;
  /** All other texts that the app brings along. */
  export const otherTexts: Packs;
}
