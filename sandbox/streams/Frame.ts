import { gzipSync } from 'node:zlib';
import { create, type JsonObject, toBinary } from '@bufbuild/protobuf';
import { parseJson } from '@/lib/read';
import { MessageSchema } from '@/net/schema/generated/stream_pb';
import { sayLess, writeLess } from '../sayLess';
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

  as(form: FrameForm, saysLess = false): Wire {
    let wire = this.encoded.get(form);
    if (wire === undefined) {
      wire =
        form === FrameForm.binary ? this.binary(saysLess) : encodeText(this.json(saysLess), form);
      this.encoded.set(form, wire);
    }
    return wire;
  }

  private json(saysLess: boolean): string {
    const { channel, reply, ts, payload } = this.content;
    const head = { ...(reply && { eventResp: channel }), channel, ts };
    return saysLess
      ? writeLess({ ...head, tick: sayLess(payload.json, channel) })
      : JSON.stringify({ ...head, tick: payload.json });
  }

  private binary(saysLess: boolean): Uint8Array {
    const { channel, reply, ts, payload } = this.content;
    const eventResp = reply ? channel : '';
    const tick = payload.binary((fields) =>
      saysLess ? (parseJson(writeLess(sayLess(fields, channel))) as JsonObject) : fields,
    );
    const message = create(MessageSchema, { eventResp, channel, ts, tick });
    return toBinary(MessageSchema, message);
  }
}

const encodeText = (text: string, form: FrameForm): Wire =>
  form === FrameForm.gzip ? gzipSync(text, { level: 1 }) : text;

const encodeJson = (value: unknown, form: FrameForm) => encodeText(JSON.stringify(value), form);

/** A heartbeat of the exchange, or its answer to one of the client's. */
export function heartbeat(kind: 'ping' | 'pong', time: number, form: FrameForm): Wire {
  if (form !== FrameForm.binary) return encodeJson({ [kind]: time }, form);
  return toBinary(MessageSchema, create(MessageSchema, { [kind]: BigInt(Math.trunc(time)) }));
}

/** Says that something is there, and holds no record. Without bytes a binary one would tell of none. */
export const bareFrame = (channel: string, form: FrameForm): Wire | null =>
  form === FrameForm.binary ? null : encodeJson({ channel, ts: '' }, form);

/** Says no to a request. It names no channel, so no listener takes it for data. */
export function refusal(code: string, msg: string, form: FrameForm): Wire {
  if (form !== FrameForm.binary) return encodeJson({ event: 'error', code, msg }, form);
  return toBinary(MessageSchema, create(MessageSchema, { data: { event: 'error', code, msg } }));
}
