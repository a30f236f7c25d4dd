import './signIn.css';
import { useText } from '@/texts';

interface SignInHeaderProps {
  /** Whether the header is collapsed, to make room for a list of suggestions. */
  readonly folded?: boolean;
}

/** Picture and slogan above the sign-in and registration forms. */
export function SignInHeader({ folded = false }: SignInHeaderProps) {
  const t = useText();
  return (
    <div className={`sign-in-header ${folded ? 'sign-in-header-folded' : ''}`}>
      <div className="min-h-0 overflow-hidden">
        <SignInPicture />
        <p className="whitespace-pre-line pb-2 text-center text-14 text-secondary">
          {t('authentication_loginRemind')}
        </p>
      </div>
    </div>
  );
}

/** Low, open, close and high of each candle, as y coordinates of the picture. */
const CANDLES = [
  [150, 142, 128, 120],
  [152, 128, 138, 118],
  [146, 138, 118, 108],
  [130, 118, 104, 98],
  [126, 104, 114, 92],
  [122, 114, 92, 84],
  [104, 92, 78, 70],
  [98, 78, 88, 66],
  [96, 88, 62, 52],
  [72, 62, 46, 36],
] as const;

const STEP = 26;
const START = 34;

const centreOf = (index: number) => START + index * STEP;

/** Chart of a rising market. The spark at the last price stands for the AI assistant. */
const SignInPicture = () => (
  <svg aria-hidden="true" viewBox="0 0 320 170" className="sign-in-picture">
    <g className="stroke-line" strokeDasharray="2 6">
      <path d="M16 40H304M16 80H304M16 120H304" />
    </g>
    {CANDLES.map(([low, open, close, high], index) => {
      const colour = close < open ? 'fill-rise stroke-rise' : 'fill-fall stroke-fall';
      return (
        <g
          key={high}
          className={`sign-in-candle ${colour}`}
          style={{ animationDelay: `${index * 60}ms` }}
        >
          <path d={`M${centreOf(index)} ${low}V${high}`} />
          <rect
            x={centreOf(index) - 5}
            y={Math.min(open, close)}
            width={10}
            height={Math.abs(open - close)}
            rx={2}
          />
        </g>
      );
    })}
    <path
      className="sign-in-trend"
      pathLength={1}
      d="M34 138C110 134 140 108 190 92S246 66 268 46"
    />
    <g className="sign-in-spark" transform={`translate(${centreOf(9)} 46)`}>
      <circle r={14} className="sign-in-glow" />
      <path d="M0-10C1-3 3-1 10 0 3 1 1 3 0 10-1 3-3 1-10 0-3-1-1-3 0-10z" />
    </g>
  </svg>
);
