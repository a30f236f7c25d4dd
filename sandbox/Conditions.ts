import type { AssistantManner } from './features/assistant/AssistantManner';

/** What the next requests to one path get instead of their answer. */
export interface ForcedAnswer {
  path: string;
  /** How many requests it is for. */
  times: number;
  status: number;
  code: string;
  msg: string;
  data: unknown;
  /** Sent in place of an envelope, as a proxy in between would. */
  html: string | null;
}

/** How the exchange behaves at the moment; scenarios change it. */
export class Conditions {
  /** Length of the market's beat: 1 is usual, less is faster. */
  pace = 1;
  /** Milliseconds that every answer takes longer. */
  latency = 0;
  maintenance = false;
  /** False drops every connection without a word. */
  online = true;
  /** Streams can't be opened before this time. */
  streamsBackAt = 0;
  /** Which captcha the exchange asks for: "2" with a question, "3" without, "0" either. */
  captcha = '2';
  /** Mixes frames into the streams that aren't what they say. */
  badFrames = false;
  forced: ForcedAnswer[] = [];
  /** Requests to this path are carried out, but their answers never arrive. */
  lostAnswers: string | null = null;
  /** Requests to this path end at a gateway that gives up; they are carried out so much later. */
  slowGateway: { path: string; milliseconds: number } | null = null;
  /** Mixes records into the answers that aren't what they should be. */
  brokenRecords = false;
  /** Leaves out what is zero or empty, and numbers records with 19 digits. */
  saysLess: boolean;
  /** Nobody sells coins for money. */
  closedProvider = false;
  assistant: AssistantManner = {};

  constructor(saysLess = false) {
    this.saysLess = saysLess;
  }

  takeForced(path: string): ForcedAnswer | null {
    const answer = this.forced.find((one) => one.path === path && one.times > 0);
    if (answer) answer.times -= 1;
    return answer ?? null;
  }
}
