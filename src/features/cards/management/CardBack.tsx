import { queryOptions, useQuery } from '@tanstack/react-query';
import { CreditCard, Eye } from 'lucide-react';
import type { ReactNode } from 'react';
import { CARD_API, isPersonalCard, type UserCard } from '@/data/cards';
import { record, textOrEmpty } from '@/lib/read';
import { dataOrThrow, post } from '@/net/http';
import { useText } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { useBusy } from '@/ui-kit/hooks/useBusy';
import { Icon } from '@/ui-kit/Icon';
import { CardFace } from '../CardFace';

const readCardNumberParts = record({
  decryptionValidPeriod: textOrEmpty,
  cardNumberFirst: textOrEmpty,
  cardNumberLast: textOrEmpty,
});

/** Parts of the card number that are visible without verification. */
const numberPartsQuery = (cardNo: string) =>
  queryOptions({
    queryKey: ['cards', 'back', cardNo],
    queryFn: async ({ signal }) =>
      dataOrThrow(
        await post(`${CARD_API}/user/cardFlipQueryData`, {
          body: { cardNo },
          read: readCardNumberParts,
          signal,
        }),
      ),
  });

const DOTS = '••••';

interface CardBackProps {
  readonly card: UserCard;
  readonly onReveal: () => Promise<unknown>;
  /**
   * Surface that turns the card on tap. It is below the button, so that the button can be tapped.
   */
  readonly children: ReactNode;
}

export function CardBack({ card, onReveal, children }: CardBackProps) {
  const t = useText();
  const { isBusy, run } = useBusy();
  const { cardNo, organization } = card;
  const { data } = useQuery({ ...numberPartsQuery(cardNo), enabled: cardNo !== '' });
  const last = data?.cardNumberLast || card.cardNumberLast;
  return (
    <CardFace isPersonal={isPersonalCard(card)} organization={organization}>
      <div className="absolute inset-x-0 top-[36%] h-[22%] bg-black/70" />
      <p
        dir="ltr"
        className="absolute inset-x-4 bottom-4 flex items-center justify-between gap-2 font-bold text-14 tabular-nums"
      >
        <span className="flex items-center gap-1.5">
          <Icon icon={CreditCard} size={20} />
          {[data?.cardNumberFirst || DOTS, DOTS, last || DOTS].join(' ')}
        </span>
        {data?.decryptionValidPeriod || '••/••'}
      </p>
      {children}
      <div className="absolute inset-x-0 top-[36%] flex h-[22%] items-center justify-center">
        <Button
          kind="tonal"
          size="small"
          fit="loose"
          icon={Eye}
          label={t('assets_viewVouchers')}
          loading={isBusy}
          onClick={() => void run(onReveal)}
        />
      </div>
    </CardFace>
  );
}
