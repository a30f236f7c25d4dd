import { gunzipSync } from 'fflate';
import { isRecord, parseJson } from '@/lib/read';
import type { FrameDecoder, StreamFrame } from '../schema/StreamFrame';

const utf8 = new TextDecoder('utf-8', { fatal: true });

function recordIn(json: string): StreamFrame | null {
  const value = parseJson(json);
  return isRecord(value) ? (value as StreamFrame) : null;
}

/** Decompressing a frame here takes less time than passing it to the browser's own decompressor. */
const unzip = (data: ArrayBuffer) => utf8.decode(gunzipSync(new Uint8Array(data)));

const jsonFrames: FrameDecoder = (data) => (typeof data === 'string' ? recordIn(data) : null);
const gzipFrames: FrameDecoder = (data) =>
  data instanceof ArrayBuffer ? recordIn(unzip(data)) : null;

const orNull =
  (decode: FrameDecoder): FrameDecoder =>
  (data) => {
    try {
      return decode(data);
    } catch {
      return null;
    }
  };

/**
 * Returns the decoder for a stream. The parameter `compress` in the URL determines the format of
 * its frames.
 */
export async function loadFrameDecoder(url: string): Promise<FrameDecoder> {
  const { pathname, searchParams } = new URL(url);
  const text = searchParams.get('compress') ?? '';
  switch (/^-?\d+$/.test(text) ? Number(text) : 0) {
    case 0:
      return orNull(jsonFrames);
    case 2:
      return orNull(gzipFrames);
    case 4: {
      const { protobufDecoder } = await import('../schema/protobufFrames');
      return protobufDecoder(pathname.startsWith('/futures/') ? 'futures' : 'spot');
    }
    default:
      return () => null;
  }
}
