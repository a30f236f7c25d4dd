import type { ComponentType } from 'react';
import type { Reader } from '@/lib/read';
import type { Analysis } from '../analyses';

/** Result of an analysis, as sent by the exchange. */
export interface ResultCard {
  readonly analysis: Analysis;
  /**
   * Derived from the conversation and the content, so that it is the same in the streamed response
   * and in the stored message.
   */
  readonly key: string;
  /** Conversation that contains the result. */
  readonly sessionId: string | null;
  /** Exchange time in milliseconds; null if unknown. */
  readonly writtenAt: number | null;
  readonly content: Readonly<Record<string, unknown>>;
  /**
   * The assistant's comment on the result. Empty if the result was loaded from the stored messages.
   */
  readonly reply: string;
}

export interface CardProps<Content> {
  readonly card: ResultCard;
  /** The card's content, parsed by `CardKind.read`. */
  readonly content: Content;
}

/** Parser and component for the results of one analysis. */
export interface CardKind<Content> {
  readonly read: Reader<Content>;
  readonly View: ComponentType<CardProps<Content>>;
}
