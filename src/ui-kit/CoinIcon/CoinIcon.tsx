import { Picture } from '../Picture/Picture';

interface CoinIconProps {
  /** "BTC": gives the letter and the colour where there is no picture. */
  coin: string;
  source: string | null | undefined;
  size?: number;
}

/** The round sign of a coin. Its name stands beside it. */
export function CoinIcon({ coin, source, size = 24 }: CoinIconProps) {
  return (
    <Picture
      // The sign of another coin must not stay until this one's has come.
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

/** Any hue at this lightness carries white. The golden angle keeps neighbours apart. */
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
