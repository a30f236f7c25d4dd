import { isRecord } from '@/lib/read';

/** Requests that a client can send over a stream. */
export type StreamRequest =
  | { kind: 'ping'; time: number }
  | {
      kind: 'sub' | 'unsub';
      channels: string[];
      /** Maximum number of past entries in the response, for channels that have them. */
      top: number;
    };

const MAX_CHANNELS = 1000;
const MAX_ENTRIES = 100;

/** Parses a text frame. Returns null if it isn't a valid request. */
export function readRequest(text: string): StreamRequest | null {
  let value: unknown;
  try {
    value = JSON.parse(text);
  } catch {
    return null;
  }
  if (!isRecord(value)) return null;
  if (typeof value.ping === 'number') return { kind: 'ping', time: value.ping };

  const { event, params } = value;
  if ((event !== 'sub' && event !== 'unsub') || !isRecord(params)) return null;
  if (typeof params.channel !== 'string') return null;
  const channels = params.channel
    .split(',')
    .map((channel) => channel.trim())
    .filter(Boolean);
  if (channels.length === 0 || channels.length > MAX_CHANNELS) return null;
  const top = params.top ?? MAX_ENTRIES;
  if (typeof top !== 'number' || !(top >= 1 && top <= MAX_ENTRIES)) return null;
  return { kind: event, channels, top };
}
