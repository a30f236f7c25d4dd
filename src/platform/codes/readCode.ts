import { askOnce } from '@/lib/askOnce';

/**
 * The text of the first code in a picture, empty when it carries none; null without a code.
 * A thorough look takes three times as long: for a photo, not for one of many frames.
 */
type ReadCode = (picture: ImageData, thorough?: boolean) => Promise<string | null>;

interface SystemDetector {
  detect(picture: ImageData): Promise<readonly { readonly rawValue: string }[]>;
}

interface SystemDetectorClass {
  new (): SystemDetector;
  getSupportedFormats(): Promise<readonly string[]>;
}

/** Some systems read codes themselves, and faster. Others have the interface and no format. */
async function systemReader(): Promise<ReadCode | null> {
  const Detector = (globalThis as { BarcodeDetector?: SystemDetectorClass }).BarcodeDetector;
  const formats = await Detector?.getSupportedFormats().catch((): string[] => []);
  if (!Detector || !formats?.includes('qr_code')) return null;
  const detector = new Detector();
  return async (picture) => (await detector.detect(picture))[0]?.rawValue ?? null;
}

async function ownReader(): Promise<ReadCode> {
  const [{ prepareZXingModule, readBarcodes }, { default: wasm }] = await Promise.all([
    import('zxing-wasm/reader'),
    import('zxing-wasm/reader/zxing_reader.wasm?url'),
  ]);
  prepareZXingModule({ overrides: { locateFile: () => wasm } });
  return async (picture, thorough = false) => {
    const [code] = await readBarcodes(picture, { maxNumberOfSymbols: 1, tryHarder: thorough });
    return code?.text ?? null;
  };
}

/** Loads what reading takes, so that the first picture needn't wait for it. */
export const loadCodeReader = askOnce(async () => (await systemReader()) ?? ownReader());

export const readCode: ReadCode = async (picture, thorough) =>
  (await loadCodeReader())(picture, thorough);
