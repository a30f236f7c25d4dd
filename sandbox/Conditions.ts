import type { AssistantFaults } from './features/assistant/AssistantFaults';

/** Response that the next requests to a path get instead of the real one. */
export interface ForcedResponse {
  path: string;
  /** Number of requests that get this response. */
  times: number;
  status: number;
  code: string;
  msg: string;
  data: unknown;
  /** HTML to send instead of JSON, like a failing proxy; null for JSON. */
  html: string | null;
}

/** How the exchange behaves at the moment. Scenarios change it. */
export class Conditions {
  /** Factor for the interval between price updates: 1 is normal, less is faster. */
  intervalFactor = 1;
  /** Delay of every response, in milliseconds. */
  latency = 0;
  maintenance = false;
  /** If false, the exchange drops all connections without a response. */
  online = true;
  /** Exchange time from which streams can be opened again. */
  streamsBackAt = 0;
  /** Required captcha: "2" asks a question, "3" is invisible, "0" allows either. */
  captcha = '2';
  /** Whether the streams also send malformed frames. */
  sendsBadFrames = false;
  forcedResponses: ForcedResponse[] = [];
  /** Path whose requests are carried out, but never get a response. */
  pathWithoutResponse: string | null = null;
  /** Path whose requests time out at the gateway, and are carried out after this delay. */
  slowGateway: { path: string; milliseconds: number } | null = null;
  /** Whether some records in responses are malformed. */
  sendsBrokenRecords = false;
  /** Whether responses leave out zero and empty values, and have record IDs of 19 digits. */
  omitsEmptyValues: boolean;
  /** Whether the provider that sells coins for money is closed. */
  isProviderClosed = false;
  assistant: AssistantFaults = {};

  constructor(omitsEmptyValues = false) {
    this.omitsEmptyValues = omitsEmptyValues;
  }

  claimForcedResponse(path: string): ForcedResponse | null {
    const next = this.forcedResponses.find(
      (response) => response.path === path && response.times > 0,
    );
    if (next) next.times -= 1;
    return next ?? null;
  }
}
