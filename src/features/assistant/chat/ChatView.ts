import { compareIds } from '@/lib/read';
import type { Analysis } from '../analyses';
import type { ResultCard } from '../cards/ResultCard';
import type { Message } from './Message';

/**
 * A question, or an analysis, since it was asked: `waiting` for the one before it, `asked` while the
 * answer comes, `lost` once the stream has broken and the answer is looked for among the stored messages.
 */
export type TurnState = 'waiting' | 'asked' | 'lost' | 'answered' | 'failed';

export interface Turn {
  readonly id: string;
  /** For an analysis its title. */
  readonly question: string;
  readonly analysis: Analysis | null;
  /** The app has asked, and the user sees no question. */
  readonly isByItself: boolean;
  /** By the exchange's clock. */
  readonly askedAt: number;
  /** The latest message before it; null where that isn't known. */
  readonly after: string | null;
  readonly state: TurnState;
  readonly answer: string;
  readonly card: ResultCard | null;
  readonly failure: Failure | null;
}

interface Failure {
  readonly text: string;
  /** The exchange itself has said so: asking again would bring nothing else. */
  readonly isFinal: boolean;
}

/** Said by the app itself, in the assistant's name. */
export type Note = {
  readonly id: string;
  readonly writtenAt: number;
  /** The message that it follows. */
  readonly after: string;
} & (
  | { readonly kind: 'welcome'; readonly text: string }
  | { readonly kind: Obstacle; readonly analysis: Analysis }
);

/** Why an analysis can't begin yet. */
export type Obstacle = 'noAssets' | 'noFuturesAccount' | 'noPositions' | 'noHistory';

/** A conversation, as far as it is shown. */
export interface ChatView {
  readonly key: string;
  /** Null until the exchange has given it one. */
  readonly sessionId: string | null;
  /** Whether an analysis has begun it; null where that isn't known. */
  readonly isOfAnalysis: boolean | null;
  /** Analyses begin on an empty page: nothing up to this message is shown. */
  readonly hiddenUpTo: string;
  readonly status: 'loading' | 'failed' | 'ready';
  readonly messages: readonly Message[];
  readonly turns: readonly Turn[];
  readonly notes: readonly Note[];
  /** The analysis of which it is still looked up whether it can begin. */
  readonly preparing: Analysis | null;
}

export const isUnderWay = ({ state }: Turn) => state === 'asked' || state === 'lost';
export const isOnItsWay = (turn: Turn) => isUnderWay(turn) || turn.state === 'waiting';

/** In place of an id: before all messages. */
export const BEGINNING = '0';

export const latestOf = (messages: readonly Message[], first = BEGINNING): string =>
  messages.reduce((latest, { id }) => (compareIds(id, latest) > 0 ? id : latest), first);
