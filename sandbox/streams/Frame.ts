import { gzipSync } from 'node:zlib';
import { create, toBinary } from '@bufbuild/protobuf';
import { MessageSchema } from '@/net/schema/generated/stream_pb';
import type { Payload } from './payload';

/** The "compress=" codes of the stream addresses. */
export const FrameForm = { json: 0, gzip: 2, binary: 4 } as const;
export type FrameForm = (typeof FrameForm)[keyof typeof FrameForm];

export interface FrameContent {
  channel: string;
  /** True on the answer to a subscription, which carries the channel's present state. */
  reply?: boolean;
  ts: string;
  payload: Payload;
}

export type Wire = string | Uint8Array;

/** One frame for any number of sockets: each form is encoded once, when the first socket wants it. */
export class Frame {
  private readonly encoded = new Map<FrameForm, Wire>();

  constructor(private readonly content: FrameContent) {}

  as(form: FrameForm): Wire {
    let wire = this.encoded.get(form);
    if (wire === undefined) {
      wire = form === FrameForm.binary ? this.binary() : encodeJson(this.json(), form);
      this.encoded.set(form, wire);
    }
    return wire;
  }

  private json() {
    const { channel, reply, ts, payload } = this.content;
    return { ...(reply && { eventResp: channel }), channel, tick: payload.json, ts };
  }

  private binary(): Uint8Array {
    const { channel, reply, ts, payload } = this.content;
    const eventResp = reply ? channel : '';
    const message = create(MessageSchema, { eventResp, channel, ts, tick: payload.binary() });
    return toBinary(MessageSchema, message);
  }
}

const encodeJson = (value: unknown, form: FrameForm): Wire => {
  const text = JSON.stringify(value);
  return form === FrameForm.gzip ? gzipSync(text, { level: 1 }) : text;
};

/** A heartbeat of the exchange, or its answer to one of the client's. */
export function heartbeat(kind: 'ping' | 'pong', time: number, form: FrameForm): Wire {
  if (form !== FrameForm.binary) return encodeJson({ [kind]: time }, form);
  return toBinary(MessageSchema, create(MessageSchema, { [kind]: BigInt(Math.trunc(time)) }));
}

/** Says no to a request. It names no channel, so no listener takes it for data. */
export function refusal(code: string, msg: string, form: FrameForm): Wire {
  if (form !== FrameForm.binary) return encodeJson({ event: 'error', code, msg }, form);
  return toBinary(MessageSchema, create(MessageSchema, { data: { event: 'error', code, msg } }));
}
