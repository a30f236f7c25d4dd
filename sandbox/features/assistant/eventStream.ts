import { setImmediate as nextTurn } from 'node:timers/promises';
import { stringifySparse, toSparse } from '../../toSparse';
import type { StreamEvent } from './ReplyStream';

/**
 * Formats an event. Its name is in a separate `event:` line, or in the `type` field of the data:
 * the app must accept both.
 */
function formatEvent(
  { name, data }: StreamEvent,
  hasNameInData: boolean,
  isSparse: boolean,
): string {
  const payload = hasNameInData ? { type: name, ...data } : data;
  const body = isSparse ? stringifySparse(toSparse(payload, 'assistant')) : JSON.stringify(payload);
  return hasNameInData ? `data:${body}\r\n\r\n` : `event: ${name}\ndata: ${body}\n\n`;
}

interface StreamOptions {
  /** Number of characters of the reply after which the connection breaks. */
  readonly breaksAfter?: number | undefined;
  readonly isSparse?: boolean;
}

/** Yields the events in pieces that end anywhere, even within a character, as on a real network. */
export async function* eventStream(
  events: AsyncIterable<StreamEvent>,
  { breaksAfter = Number.POSITIVE_INFINITY, isSparse = false }: StreamOptions = {},
): AsyncGenerator<Uint8Array, void, undefined> {
  let count = 0;
  let sentCharacters = 0;
  // A line that starts with a colon is a comment, which the app must ignore.
  yield Buffer.from(': the assistant\n\n');
  for await (const event of events) {
    const hasNameInData = count % 3 === 2;
    const bytes = Buffer.from(formatEvent(event, hasNameInData, isSparse));
    const firstMultiByte = bytes.findIndex((byte) => byte >= 0xc0);
    const splitAt = firstMultiByte < 0 ? count % bytes.length : firstMultiByte + 1;
    yield bytes.subarray(0, splitAt);
    await nextTurn();
    yield bytes.subarray(splitAt);
    count += 1;
    if ('content' in event.data) sentCharacters += String(event.data.content).length;
    if (sentCharacters >= breaksAfter && event.name !== 'done')
      throw new Error('The scenario interrupts the response');
  }
}
