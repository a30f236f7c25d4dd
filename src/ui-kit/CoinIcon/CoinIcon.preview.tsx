/*
 * Shows the lettered fallback of the coin icon for eleven symbols in four sizes. "1INCH" is the
 * case where the letter is a digit.
 */
import type { Preview } from '../preview/Preview';
import { CoinIcon } from './CoinIcon';

const coins = ['BTC', 'ETH', 'SOL', 'XRP', 'DOGE', 'ADA', 'TRX', 'AVAX', 'LINK', '1INCH', 'PEPE'];

const preview: Preview = {
  'without a picture': [20, 24, 32, 40].map((size) => (
    <div key={size} className="mb-2 flex gap-2 overflow-hidden">
      {coins.map((coin) => (
        <CoinIcon key={coin} coin={coin} source={null} size={size} />
      ))}
    </div>
  )),
};

export default preview;
