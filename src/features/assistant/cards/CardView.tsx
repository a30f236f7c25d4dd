import { describeError, log } from '@/platform/log';
import { useText } from '@/texts';
import { ANALYSES } from '../analyses';
import { cardKinds } from './cardKinds';
import type { ResultCard } from './ResultCard';

/** Returns null if the content doesn't have the format that its kind expects. */
function contentOf({ analysis, content }: ResultCard) {
  try {
    return { value: cardKinds[analysis]?.read(content) };
  } catch (error) {
    log.warning(`Reading the result of an analysis failed: ${analysis} ${describeError(error)}`);
    return null;
  }
}

/** Shows the result of an analysis, or the assistant's reply if the result can't be read. */
export function CardView({ card }: { card: ResultCard }) {
  const t = useText();
  const kind = cardKinds[card.analysis];
  const content = contentOf(card);
  if (kind && content) return <kind.View card={card} content={content.value} />;
  return <p>{card.reply || t(ANALYSES[card.analysis].title)}</p>;
}
