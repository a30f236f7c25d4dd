/** Unusual behaviour of the assistant, set by scenarios. */
export interface AssistantFaults {
  /** Delay before the first word of a reply. */
  readonly thinkingMs?: number;
  /**
   * Number of characters after which the stream breaks, 0 for immediately. The reply is still
   * completed and stored.
   */
  readonly breaksAfter?: number;
  /** Whether the assistant responds with an error. */
  readonly refuses?: boolean;
  /** Sends no reply: the stream `ends` without text, or `hangs`, so that it stays open. */
  readonly silence?: 'ends' | 'hangs';
  /** Reply to every question. */
  readonly text?: string;
}
