import { fromBinary } from '@bufbuild/protobuf';
import { describeError, log } from '@/platform/log';
import { type Message, MessageSchema } from './generated/stream_pb';
import { payloadReader } from './payloadReader';
import type { FrameDecoder, StreamFrame } from './StreamFrame';

function envelopeIn(data: unknown): Message | null {
  if (!(data instanceof ArrayBuffer)) return null;
  try {
    return fromBinary(MessageSchema, new Uint8Array(data));
  } catch {
    return null;
  }
}

function frameOf(envelope: Message, market: 'spot' | 'futures'): StreamFrame {
  const { channel, eventResp, ts, ping, pong } = envelope;
  if (pong) return { pong: Number(pong) };
  if (ping) return { ping: Number(ping) };
  // Empty lists and records are sent as no bytes at all, so read an empty `tick` too.
  const read = payloadReader(market, channel || eventResp);
  return {
    ...(eventResp && { eventResp }),
    ...(channel && { channel }),
    ...(read && { tick: read(envelope) }),
    ts,
  };
}

/**
 * Converts binary frames to the JSON format of the same stream, so that each channel needs only one
 * reader.
 */
export const protobufDecoder =
  (market: 'spot' | 'futures'): FrameDecoder =>
  (data) => {
    const envelope = envelopeIn(data);
    if (!envelope) return null;
    try {
      return frameOf(envelope, market);
    } catch (error) {
      log.error(`[WS][DISPATCH][FAIL] ch=${envelope.channel} err=${describeError(error)}`);
      return null;
    }
  };
