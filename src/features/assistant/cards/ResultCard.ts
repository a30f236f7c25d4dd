import type { ComponentType } from 'react';
import type { Reader } from '@/lib/read';
import type { Analysis } from '../analyses';

/** What came of an analysis, as the exchange has sent it. */
export interface ResultCard {
  readonly analysis: Analysis;
  /** Made of its conversation and its content: the same after a reload, and wherever it stands. */
  readonly key: string;
  /** The conversation in which it came. */
  readonly sessionId: string | null;
  /** By the exchange's clock; null where that isn't known. */
  readonly writtenAt: number | null;
  readonly content: Readonly<Record<string, unknown>>;
  /** What the assistant says to it; empty once it comes from the stored messages. */
  readonly reply: string;
}

export interface CardProps<Content> {
  readonly card: ResultCard;
  /** The card's content, as its kind has read it. */
  readonly content: Content;
}

/** How the results of an analysis are read and drawn. */
export interface CardKind<Content> {
  readonly read: Reader<Content>;
  readonly View: ComponentType<CardProps<Content>>;
}
