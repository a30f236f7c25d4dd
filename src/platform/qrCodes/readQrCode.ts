import { cacheFirstResult } from '@/lib/cacheFirstResult';

/**
 * Returns the text of the first QR code or barcode in a picture: empty if the code holds no text,
 * null if there is no code. With `isThorough` this takes three times as long: use it for photos,
 * not for video frames.
 */
type ReadCode = (
  picture: ImageData,
  options?: { readonly isThorough?: boolean },
) => Promise<string | null>;

interface SystemDetector {
  detect(picture: ImageData): Promise<readonly { readonly rawValue: string }[]>;
}

interface SystemDetectorClass {
  new (): SystemDetector;
  getSupportedFormats(): Promise<readonly string[]>;
}

/**
 * The reader built into some systems is faster than ours. Other systems have the interface, but
 * support no formats.
 */
async function systemReader(): Promise<ReadCode | null> {
  const Detector = (globalThis as { BarcodeDetector?: SystemDetectorClass }).BarcodeDetector;
  const formats = await Detector?.getSupportedFormats().catch((): string[] => []);
  if (!Detector || !formats?.includes('qr_code')) return null;
  const detector = new Detector();
  return async (picture) => (await detector.detect(picture))[0]?.rawValue ?? null;
}

async function bundledReader(): Promise<ReadCode> {
  const [{ prepareZXingModule, readBarcodes }, { default: wasm }] = await Promise.all([
    import('zxing-wasm/reader'),
    import('zxing-wasm/reader/zxing_reader.wasm?url'),
  ]);
  prepareZXingModule({ overrides: { locateFile: () => wasm } });
  return async (picture, { isThorough = false } = {}) => {
    const [code] = await readBarcodes(picture, { maxNumberOfSymbols: 1, tryHarder: isThorough });
    return code?.text ?? null;
  };
}

/** Loads the reader in advance, so that the first picture doesn't have to wait for it. */
export const loadQrReader = cacheFirstResult(async () => (await systemReader()) ?? bundledReader());

export const readQrCode: ReadCode = async (picture, options) =>
  (await loadQrReader())(picture, options);
