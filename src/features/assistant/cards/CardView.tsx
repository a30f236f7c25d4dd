import { errorText, log } from '@/platform/log';
import { useText } from '@/texts';
import { ANALYSES } from '../analyses';
import { cardKinds } from './cardKinds';
import type { ResultCard } from './ResultCard';

/** Null where the card isn't what its kind expects. */
function contentOf({ analysis, content }: ResultCard) {
  try {
    return { read: cardKinds[analysis]?.read(content) };
  } catch (error) {
    log.warning(`a result can't be read: ${analysis} ${errorText(error)}`);
    return null;
  }
}

/** What came of an analysis; where it can't be drawn, what the assistant said to it. */
export function CardView({ card }: { card: ResultCard }) {
  const t = useText();
  const kind = cardKinds[card.analysis];
  const content = contentOf(card);
  if (kind && content) return <kind.View card={card} content={content.read} />;
  return <p>{card.reply || t(ANALYSES[card.analysis].title)}</p>;
}
