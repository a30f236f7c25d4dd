import type { ReactNode } from 'react';
import { useText } from '@/texts';
import { BrandMark } from '../BrandMark/BrandMark';
import { Picture } from '../Picture/Picture';
import { Skeleton, SkeletonBlock } from '../Skeleton/Skeleton';
import { qrDrawing } from './qrDrawing';

/** White border around the code, in modules. Scanners need it to find the code. */
const BORDER = 2;

interface QrCodeProps {
  /** While it is empty, a placeholder of the same size is displayed. */
  text: string;
  size: number;
  /** URL of the picture in the middle, such as the icon of a network. By default the app's logo. */
  picture?: string | null | undefined;
}

/** QR code. Dark on white in both themes, because many scanners can't read inverted codes. */
export function QrCode({ text, size, picture }: QrCodeProps) {
  const t = useText();
  if (!text) {
    return (
      <Skeleton className="inline-block shrink-0 rounded-xl">
        <span className="block" style={{ width: size, height: size }}>
          <SkeletonBlock className="size-full" />
        </span>
      </Skeleton>
    );
  }
  const { size: modules, dots, marks } = qrDrawing(text);
  const side = modules + 2 * BORDER;
  return (
    <span
      role="img"
      aria-label={t('kit_qrCode')}
      style={{ width: size, height: size }}
      className="relative inline-grid shrink-0 place-items-center rounded-lg bg-white align-middle"
    >
      <svg
        aria-hidden="true"
        viewBox={`${-BORDER} ${-BORDER} ${side} ${side}`}
        fill="none"
        stroke="#000"
        className="absolute inset-0"
      >
        <path d={dots} strokeWidth={0.92} strokeLinecap="round" />
        {marks.map(([x, y]) => (
          <g key={`${x} ${y}`}>
            <circle cx={x} cy={y} r={3} />
            <circle cx={x} cy={y} r={1.5} fill="#000" stroke="none" />
          </g>
        ))}
      </svg>
      {picture ? (
        <Picture
          source={picture}
          store="coin"
          size={size * 0.18}
          className="rounded-full"
          missing={<BrandMark size={size * 0.18} />}
        />
      ) : (
        <BrandMark size={size * 0.18} />
      )}
    </span>
  );
}

const CORNERS = [
  'top-0 left-0',
  'top-0 right-0 rotate-90',
  'right-0 bottom-0 rotate-180',
  'bottom-0 left-0 -rotate-90',
];

/** Marks at the four corners of a QR code. */
export function QrFrame({ children }: { children: ReactNode }) {
  return (
    <div className="relative inline-block p-2.5">
      {CORNERS.map((place) => (
        <svg
          key={place}
          aria-hidden="true"
          viewBox="0 0 20 20"
          fill="none"
          stroke="currentColor"
          strokeWidth={2}
          strokeLinecap="round"
          className={`absolute size-5 text-tertiary ${place}`}
        >
          <path d="M19 1H6.5Q1 1 1 6.5V19" />
        </svg>
      ))}
      {children}
    </div>
  );
}
