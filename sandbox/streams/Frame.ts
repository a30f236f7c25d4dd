import { gzipSync } from 'node:zlib';
import { create, type JsonObject, toBinary } from '@bufbuild/protobuf';
import { parseJson } from '@/lib/read';
import { MessageSchema } from '@/net/schema/generated/stream_pb';
import { stringifySparse, toSparse } from '../toSparse';
import type { Payload } from './payload';

/** Values of the parameter `compress` in the URL of a stream. */
export const FrameFormat = { json: 0, gzip: 2, binary: 4 } as const;
export type FrameFormat = (typeof FrameFormat)[keyof typeof FrameFormat];

export interface FrameContent {
  channel: string;
  /** Whether this is the response to a subscription, which contains the channel's current state. */
  reply?: boolean;
  ts: string;
  payload: Payload;
}

export type EncodedFrame = string | Uint8Array;

/** Frame for any number of connections. Each format is encoded once, when it is first needed. */
export class Frame {
  private readonly encoded = new Map<FrameFormat, EncodedFrame>();

  constructor(private readonly content: FrameContent) {}

  encode(format: FrameFormat, isSparse = false): EncodedFrame {
    let frame = this.encoded.get(format);
    if (frame === undefined) {
      frame =
        format === FrameFormat.binary
          ? this.binary(isSparse)
          : encodeText(this.json(isSparse), format);
      this.encoded.set(format, frame);
    }
    return frame;
  }

  private json(isSparse: boolean): string {
    const { channel, reply, ts, payload } = this.content;
    const head = { ...(reply && { eventResp: channel }), channel, ts };
    return isSparse
      ? stringifySparse({ ...head, tick: toSparse(payload.json, channel) })
      : JSON.stringify({ ...head, tick: payload.json });
  }

  private binary(isSparse: boolean): Uint8Array {
    const { channel, reply, ts, payload } = this.content;
    const eventResp = reply ? channel : '';
    const tick = payload.binary((fields) =>
      isSparse ? (parseJson(stringifySparse(toSparse(fields, channel))) as JsonObject) : fields,
    );
    const message = create(MessageSchema, { eventResp, channel, ts, tick });
    return toBinary(MessageSchema, message);
  }
}

const encodeText = (text: string, format: FrameFormat): EncodedFrame =>
  format === FrameFormat.gzip ? gzipSync(text, { level: 1 }) : text;

const encodeJson = (value: unknown, format: FrameFormat) =>
  encodeText(JSON.stringify(value), format);

/** Returns a heartbeat of the exchange, or its response to a heartbeat of the client. */
export function encodeHeartbeat(
  kind: 'ping' | 'pong',
  time: number,
  format: FrameFormat,
): EncodedFrame {
  if (format !== FrameFormat.binary) return encodeJson({ [kind]: time }, format);
  return toBinary(MessageSchema, create(MessageSchema, { [kind]: BigInt(Math.trunc(time)) }));
}

/**
 * Returns a frame without data, as some exchanges send it. Null for binary streams: there, a frame
 * without data means an empty list.
 */
export const encodeEmptyFrame = (channel: string, format: FrameFormat): EncodedFrame | null =>
  format === FrameFormat.binary ? null : encodeJson({ channel, ts: '' }, format);

/** Returns a refusal. It names no channel, so that clients don't mistake it for data. */
export function encodeRefusal(code: string, msg: string, format: FrameFormat): EncodedFrame {
  if (format !== FrameFormat.binary) return encodeJson({ event: 'error', code, msg }, format);
  return toBinary(MessageSchema, create(MessageSchema, { data: { event: 'error', code, msg } }));
}
