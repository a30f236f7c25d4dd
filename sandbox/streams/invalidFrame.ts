/*
 * Holds frames that a client can't read as a valid message, grouped by the format the client asked
 * for, and picks one at random. They include cut-off data, content of the wrong shape and frames
 * encoded for another format.
 */
import { gzipSync } from 'node:zlib';
import { type EncodedFrame, FrameFormat } from './Frame';

const half = (bytes: Uint8Array) => bytes.subarray(0, Math.floor(bytes.length / 2));
const json = (value: unknown) => JSON.stringify(value);

/** Invalid frames for each format. */
const INVALID_FRAMES: Record<FrameFormat, readonly EncodedFrame[]> = {
  [FrameFormat.json]: [
    '',
    '{"channel":"market_btc',
    'null',
    '[]',
    json({ tick: {} }),
    gzipSync('{}'),
  ],
  [FrameFormat.gzip]: [
    json({ channel: 'market_btcusdt', tick: {} }),
    half(gzipSync(json({ channel: 'market_btcusdt', tick: {} }))),
    gzipSync('<html>502 Bad Gateway</html>'),
    gzipSync(new Uint8Array([0x22, 0xff, 0xfe, 0x22])),
    gzipSync('null'),
    gzipSync(json({ channel: 'market_btcusdt', tick: 7 })),
    new Uint8Array(),
  ],
  [FrameFormat.binary]: ['{}', new Uint8Array([0x0a, 0xff, 0x01]), new Uint8Array()],
};

export function invalidFrame(format: FrameFormat): EncodedFrame {
  const frames = INVALID_FRAMES[format];
  // `Math.random()` stays below 1, so the index is within the list as long as each format has an
  // entry. The cast relies on that.
  return frames[Math.floor(Math.random() * frames.length)] as EncodedFrame;
}
