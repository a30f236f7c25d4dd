/** How the assistant answers, where it isn't as usual. */
export interface AssistantManner {
  /** Before its first word. */
  readonly thinkingMs?: number;
  /** The stream breaks after so many characters, or at once; the answer is written all the same. */
  readonly breaksAfter?: number;
  /** In place of an answer. */
  readonly refuses?: boolean;
  /** `ends` without a word, or says nothing and `hangs`. */
  readonly silence?: 'ends' | 'hangs';
  /** What it says to everything. */
  readonly text?: string;
}
