import type { Preview } from '../preview/Preview';
import { Markdown } from './Markdown';

const ANSWER = `## BTC today

Bitcoin stands at **61,234.5 USDT**, *2.4 %* above yesterday. More in the [help centre](https://tembix.test/help).

| Coin | Price | Change |
| --- | --- | --- |
| BTC | 61,234.5 | +2.4 % |
| ETH | 3,012.8 | −0.8 % |

1. Keep your leverage low
2. Set a stop loss:
   - below the last low
   - \`58,900\` is near

> Prices move while you read this.`;

const renderAnswer = (text: string, { isGrowing = false } = {}) => (
  <Markdown text={text} isGrowing={isGrowing} onLink={() => {}} className="text-14" />
);

const preview: Preview = {
  answer: renderAnswer(ANSWER),
  'half a table': renderAnswer(ANSWER.slice(0, ANSWER.indexOf('Change') + 3), { isGrowing: true }),
  'half a link': renderAnswer(ANSWER.slice(0, ANSWER.indexOf('tembix.test') + 3), {
    isGrowing: true,
  }),
};

export default preview;
