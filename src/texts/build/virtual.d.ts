declare module 'virtual:texts' {
  /** The texts that the app brings along, by language; a language is fetched when called for. */
  export const builtInTexts: Readonly<
    Record<string, () => Promise<{ default: Readonly<Record<string, string>> }>>
  >;
}
