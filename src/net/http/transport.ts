export interface Outgoing {
  readonly method: string;
  readonly address: string;
  readonly headers: Readonly<Record<string, string>>;
  readonly body: string | FormData | null;
  /** How long nothing may come before the request counts as failed. */
  readonly patience: number;
}

export interface Answer {
  readonly status: number;
  readonly statusText: string;
  readonly text: string;
}

type Signals = readonly (AbortSignal | undefined)[];

/** Aborted with any of the signals (AbortSignal.any is missing on older phones), or when time is up. */
class Leash {
  private readonly controller = new AbortController();
  private timer: ReturnType<typeof setTimeout> | undefined;
  private readonly cancel = () => this.controller.abort();

  constructor(
    private readonly signals: Signals,
    private readonly patience: number,
  ) {
    for (const signal of signals) {
      if (signal?.aborted) this.cancel();
      signal?.addEventListener('abort', this.cancel);
    }
    this.extend();
  }

  get signal() {
    return this.controller.signal;
  }

  extend = () => {
    clearTimeout(this.timer);
    this.timer = setTimeout(() => {
      this.controller.abort(new DOMException('no answer in time', 'TimeoutError'));
    }, this.patience);
  };

  endTimer() {
    clearTimeout(this.timer);
  }

  release() {
    this.endTimer();
    for (const signal of this.signals) signal?.removeEventListener('abort', this.cancel);
  }
}

const send = ({ address, method, headers, body }: Outgoing, signal: AbortSignal) =>
  fetch(address, { method, headers, body, signal, cache: 'no-store' });

/** A large answer over a slow line is fine as long as it keeps coming. */
async function readText(response: Response, onProgress: () => void): Promise<string> {
  const reader = response.body?.getReader();
  const decoder = new TextDecoder();
  let text = '';
  for (;;) {
    const piece = await reader?.read();
    if (!piece || piece.done) return text + decoder.decode();
    onProgress();
    text += decoder.decode(piece.value, { stream: true });
  }
}

/** Sends and receives; throws when no whole answer comes. */
export async function exchange(outgoing: Outgoing, signals: Signals): Promise<Answer> {
  const leash = new Leash(signals, outgoing.patience);
  try {
    const response = await send(outgoing, leash.signal);
    leash.extend();
    const text = await readText(response, leash.extend);
    return { status: response.status, statusText: response.statusText, text };
  } finally {
    leash.release();
  }
}

/** The answer while it comes: only its beginning is waited for, the signals hold to its end. */
export async function openExchange(outgoing: Outgoing, signals: Signals): Promise<Response> {
  const leash = new Leash(signals, outgoing.patience);
  try {
    return await send(outgoing, leash.signal);
  } finally {
    leash.endTimer();
  }
}
