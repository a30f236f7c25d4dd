import { setImmediate as nextTurn } from 'node:timers/promises';
import { stringifySparse, toSparse } from '../../toSparse';
import type { StreamEvent } from './ReplyStream';

/**
 * Formats an event. Its name is in a separate `event:` line, or in the `type` field of the data:
 * the app must accept both.
 */
function frame({ name, data }: StreamEvent, isNamedWithin: boolean, saysLess: boolean): string {
  const said = isNamedWithin ? { type: name, ...data } : data;
  const body = saysLess ? stringifySparse(toSparse(said, 'assistant')) : JSON.stringify(said);
  return isNamedWithin ? `data:${body}\r\n\r\n` : `event: ${name}\ndata: ${body}\n\n`;
}

interface StreamOptions {
  /** Number of characters of the reply after which the connection breaks. */
  readonly breaksAfter?: number | undefined;
  readonly saysLess?: boolean;
}

/** Yields the events in pieces that end anywhere, even within a character, as on a real network. */
export async function* eventStream(
  events: AsyncIterable<StreamEvent>,
  { breaksAfter = Number.POSITIVE_INFINITY, saysLess = false }: StreamOptions = {},
): AsyncGenerator<Uint8Array, void, undefined> {
  let count = 0;
  let written = 0;
  yield Buffer.from(': the assistant\n\n');
  for await (const event of events) {
    const bytes = Buffer.from(frame(event, count % 3 === 2, saysLess));
    const place = bytes.findIndex((byte) => byte >= 0xc0);
    const cut = place < 0 ? count % bytes.length : place + 1;
    yield bytes.subarray(0, cut);
    await nextTurn();
    yield bytes.subarray(cut);
    count += 1;
    if ('content' in event.data) written += String(event.data.content).length;
    if (written >= breaksAfter && event.name !== 'done')
      throw new Error('The scenario interrupts the response');
  }
}
