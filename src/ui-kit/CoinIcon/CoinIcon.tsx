import { Picture } from '../Picture/Picture';

interface CoinIconProps {
  /**
   * Symbol such as "BTC". Determines the letter and colour that are shown if there is no picture.
   */
  coin: string;
  source: string | null | undefined;
  size?: number;
}

/** Round icon of a coin. Screen readers skip it, so the name of the coin must be beside it. */
export function CoinIcon({ coin, source, size = 24 }: CoinIconProps) {
  return (
    <Picture
      // Removes the previous coin's icon while this one is loading.
      key={coin}
      source={source}
      store="coin"
      size={size}
      className="rounded-full"
      loading={<span className="absolute inset-0 bg-fill" />}
      missing={<Letter coin={coin} size={size} />}
    />
  );
}

/**
 * Returns a background colour for white text, which is readable on every hue at this lightness. The
 * golden angle gives similar names different hues.
 */
function colourOf(coin: string): string {
  const sum = Array.from(coin).reduce((hash, letter) => hash * 31 + letter.charCodeAt(0), 7);
  return `oklch(0.55 0.12 ${(sum * 137.5) % 360})`;
}

function Letter({ coin, size }: { coin: string; size: number }) {
  return (
    <span
      aria-hidden="true"
      style={{ background: colourOf(coin), fontSize: size * 0.5 }}
      className="absolute inset-0 grid place-items-center font-bold text-white leading-none"
    >
      {coin.charAt(0).toUpperCase()}
    </span>
  );
}
