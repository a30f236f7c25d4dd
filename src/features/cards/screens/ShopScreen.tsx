/*
 * Lets the user pick a card type in a carousel and start an application for it. The carousel, the
 * product details and the footer button all follow `selectedId`. A tap on the button runs the
 * identity check, then loads the details of the type, and then opens the personal or the business
 * application with them.
 */
import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import { type CardType, cardTypesQuery, isPersonalCardType } from '@/data/cards';
import { push } from '@/navigation';
import { useReloadVisibleData } from '@/net/http';
import { useText } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { Carousel } from '@/ui-kit/Carousel/Carousel';
import { useBusy } from '@/ui-kit/hooks/useBusy';
import { blockPageWhile } from '@/ui-kit/LoadingOverlay/blockPageWhile';
import { LoadState } from '@/ui-kit/LoadState/LoadState';
import { NavigationBar } from '@/ui-kit/NavigationBar/NavigationBar';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';
import { CardSkeleton } from '@/ui-kit/Skeleton/CardSkeleton';
import { showToast } from '@/ui-kit/Toast/showToast';
import { fetchCardType } from '../application/queries';
import { ProductCard } from '../application/shop/ProductCard';
import { CardFace } from '../CardFace';
import { IdentityNotice } from '../home/IdentityNotice';
import { useIdentityCheck } from '../home/useIdentityCheck';

/** Card types on sale, side by side. */
export function ShopScreen() {
  const t = useText();
  const types = useQuery(cardTypesQuery);
  const [selectedId, setSelectedId] = useState<string>();
  const { isBusy, run } = useBusy();
  const { hasPassed, ensurePassed } = useIdentityCheck();
  // Only the id is kept in the state and the type is looked up on each render, so a reload also
  // updates the selected type. The result is undefined if the type is no longer in the list.
  const selectedType = types.data?.find(({ id }) => id === selectedId);
  // Store the first type as the selected one, so that it stays displayed if another type is added
  // before it.
  const [first] = types.data ?? [];
  // Setting the state while rendering makes React render again at once, and the condition stops it
  // from repeating, as the first type is then found. This also covers a selected type that
  // disappears: if B is selected and the new list contains just A, A becomes selected. With an
  // empty list nothing is selected, and there is no button.
  if (first && !selectedType) setSelectedId(first.id);

  async function apply(type: CardType) {
    // The check comes before the request, so nothing is loaded for a user who doesn't pass it.
    if (!(await ensurePassed())) return;
    // A failed request becomes null, so that it ends in the toast below instead of a rejected
    // promise.
    const detail = await blockPageWhile(fetchCardType(type.id).catch(() => null));
    if (!detail) return showToast(t('assets_retryError'));
    // The application screens need this detail. Without `application.type` they would send the
    // user straight back to the shop.
    void push(isPersonalCardType(type) ? '/zIzavB2cApplyScreen' : '/zIzavB2bApplyScreen', {
      application: { type: detail },
    });
  }
  // The button loses its action only if `hasPassed` is exactly false. While the result is still
  // unknown it can be tapped, and `ensurePassed` decides. `currentKey` is left out completely, not
  // passed as undefined, until a type is selected.
  return (
    <PageFrame
      padding="none"
      onRefresh={useReloadVisibleData()}
      bar={<NavigationBar title={t('assets_cardShop')} />}
      footer={
        selectedType && (
          <Button
            label={t('assets_selectThisBin')}
            loading={isBusy}
            onClick={hasPassed === false ? undefined : () => void run(() => apply(selectedType))}
          />
        )
      }
    >
      <LoadState of={types} loading={<CardSkeleton />}>
        {(list) => (
          <div className="mx-auto max-w-150 space-y-5 py-3">
            <div className="px-4 empty:hidden">
              <IdentityNotice />
            </div>
            <Carousel
              label={t('assets_cardShop')}
              slides={list.map((type) => (
                <div key={type.id} className="px-1.5">
                  <CardFace
                    isPersonal={isPersonalCardType(type)}
                    organization={type.organization}
                  />
                </div>
              ))}
              {...(selectedId !== undefined && { currentKey: selectedId })}
              onChange={setSelectedId}
              slideWidth={0.7}
            />
            {selectedType && (
              <div className="px-4">
                <ProductCard type={selectedType} />
              </div>
            )}
          </div>
        )}
      </LoadState>
    </PageFrame>
  );
}
