import { fromBinary } from '@bufbuild/protobuf';
import { errorText, log } from '@/platform/log';
import { type Message, MessageSchema } from './generated/stream_pb';
import { payloadReader } from './payloads';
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
  // An empty list or record is sent as no bytes at all, so an empty "tick" is read as well.
  const read = payloadReader(market, channel || eventResp);
  return {
    ...(eventResp && { eventResp }),
    ...(channel && { channel }),
    ...(read && { tick: read(envelope) }),
    ts,
  };
}

/** Turns binary frames into what the same stream sends as JSON, so that each channel has one reader. */
export const protobufDecoder =
  (market: 'spot' | 'futures'): FrameDecoder =>
  (data) => {
    const envelope = envelopeIn(data);
    if (!envelope) return null;
    try {
      return frameOf(envelope, market);
    } catch (error) {
      log.error(`[WS][DISPATCH][FAIL] ch=${envelope.channel} err=${errorText(error)}`);
      return null;
    }
  };
