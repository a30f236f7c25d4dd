import { compareIds } from '@/lib/read';
import type { Analysis } from '../analyses';
import type { ResultCard } from '../cards/ResultCard';
import type { Message } from './Message';

/**
 * State of a question or an analysis:
 * - `waiting`: not sent yet, because an earlier one isn't answered
 * - `asked`: sent, the answer is being streamed
 * - `lost`: the stream broke, and the stored messages are searched for the answer
 * - `answered`, `failed`: finished
 */
export type TurnState = 'waiting' | 'asked' | 'lost' | 'answered' | 'failed';

export interface Turn {
  readonly id: string;
  /** For an analysis, its title. */
  readonly question: string;
  readonly analysis: Analysis | null;
  /** Whether the app has started the analysis automatically. The user then sees no question. */
  readonly isByItself: boolean;
  /** Exchange time in milliseconds. */
  readonly askedAt: number;
  /** ID of the latest message before the question; null if unknown. */
  readonly after: string | null;
  readonly state: TurnState;
  readonly answer: string;
  readonly card: ResultCard | null;
  readonly failure: Failure | null;
}

interface Failure {
  readonly text: string;
  /**
   * Whether the exchange itself has reported the failure, so that sending the question again can't
   * help.
   */
  readonly isFinal: boolean;
}

/** Message that the app writes in the assistant's name. */
export type Note = {
  readonly id: string;
  readonly writtenAt: number;
  /** ID of the message that the note follows. */
  readonly after: string;
} & (
  | { readonly kind: 'welcome'; readonly text: string }
  | { readonly kind: AnalysisProblem; readonly analysis: Analysis }
);

/** Reason why an analysis can't start yet. */
export type AnalysisProblem = 'noAssets' | 'noFuturesAccount' | 'noPositions' | 'noHistory';

/** Conversation as the panel displays it. */
export interface ChatState {
  readonly key: string;
  /** Null until the exchange has assigned an ID. */
  readonly sessionId: string | null;
  /** Whether the conversation began with an analysis; null if unknown. */
  readonly isOfAnalysis: boolean | null;
  /**
   * ID of the last hidden message. Analyses start on an empty chat, which hides all earlier
   * messages. `BEFORE_FIRST_MESSAGE` if nothing is hidden.
   */
  readonly hiddenUpTo: string;
  readonly status: 'loading' | 'failed' | 'ready';
  readonly messages: readonly Message[];
  readonly turns: readonly Turn[];
  readonly notes: readonly Note[];
  /** Analysis for which the app is still checking whether it can start. */
  readonly preparing: Analysis | null;
}

export const isTurnInFlight = ({ state }: Turn) => state === 'asked' || state === 'lost';
export const isTurnPending = (turn: Turn) => isTurnInFlight(turn) || turn.state === 'waiting';

/** ID that is lower than those of all messages. */
export const BEFORE_FIRST_MESSAGE = '0';

export const latestMessageId = (
  messages: readonly Message[],
  minimumId = BEFORE_FIRST_MESSAGE,
): string =>
  messages.reduce((latest, { id }) => (compareIds(id, latest) > 0 ? id : latest), minimumId);
