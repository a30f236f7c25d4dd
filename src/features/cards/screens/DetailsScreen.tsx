/*
 * Shows the full data of a card, including its number and security code, and copies a value when
 * its row is tapped. The details arrive in an object shared with the opener, `revealed`. The
 * screen takes them into its own state on the first render, empties the shared object in an
 * effect, and from then on draws from its state. If the object is already empty when the page
 * opens, the page closes itself.
 */
import { Copy, TriangleAlert } from 'lucide-react';
import { useEffect, useState } from 'react';
import { formatDecimal } from '@/lib/numbers';
import { type ScreenProps, usePage } from '@/navigation';
import { useText } from '@/texts';
import { Card } from '@/ui-kit/Card/Card';
import { copyAndConfirm } from '@/ui-kit/copyAndConfirm';
import { Icon } from '@/ui-kit/Icon';
import { LabelledValue } from '@/ui-kit/LabelledValue/LabelledValue';
import { NavigationBar } from '@/ui-kit/NavigationBar/NavigationBar';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';
import { TipsBar } from '@/ui-kit/TipsBar/TipsBar';
import { CardFace } from '../CardFace';
import type { CardDetails } from '../details/CardDetails';
import { CardholderDetails } from '../details/CardholderDetails';

/** Shows all details of a card. They are forgotten when the page closes. */
export function DetailsScreen({ card: revealed }: ScreenProps<'/zIzavDetailsScreen'>) {
  const t = useText();
  const { close } = usePage();
  // `useState` keeps the value of the first render. Reading `revealed.details` on each render
  // instead would give null as soon as the effect has run, and the page would turn blank.
  const [details] = useState(revealed.details);
  useEffect(() => {
    // Users who go forward to this page in the browser's history must be verified again.
    revealed.details = null;
    // This tests the copy in the state, not the object that was just emptied. The page therefore
    // stays open if the effect runs again.
    if (!details) close();
  }, [revealed, details, close]);
  return (
    <PageFrame bar={<NavigationBar title={t('assets_cardDetailsVoucherTitle')} />}>
      {details && (
        <div className="space-y-3 py-3">
          <TipsBar>{t('assets_cardDetailsTips')}</TipsBar>
          <PaymentDetails details={details} />
          <h2 className="pt-2 font-medium text-16">{t('assets_cardDetailsMoreInfo')}</h2>
          <CardholderDetails details={details} />
          <p className="flex items-center gap-2 py-2 text-12 text-secondary">
            <Icon icon={TriangleAlert} size={16} />
            {t('assets_cardDetailsCancelCardTips')}
          </p>
        </div>
      )}
    </PageFrame>
  );
}

/** Data that is needed for payments, such as the card number and the security code. */
function PaymentDetails({ details }: { readonly details: CardDetails }) {
  const t = useText();
  const { cardNumber, cardBalance, userName, organization, occupation } = details;
  // An unknown balance becomes an empty string, which disables its row and hides the copy icon
  // below. A known one is copied exactly as shown, with the currency.
  const balance =
    cardBalance === null ? '' : `${formatDecimal(cardBalance, 2, { trimZeros: true })} USD`;
  // Pairs of a label and the value that a tap copies. The label is also the React key, so no two
  // rows may have the same one. `as const` keeps the pairs as tuples, so that they can be
  // destructured with exact types.
  const rows = [
    [t('assets_cardDetailsCardNo'), cardNumber],
    [t('assets_cardDetailsBalance'), balance],
    [t('assets_cardDetailsCardUserName'), userName],
    [t('assets_cardDetailsCardExpiryDate'), details.decryptionValidPeriod],
    ['CVV/CVC', details.decryptionCvv],
  ] as const;
  // The negative margin slides the rows over the lower edge of the card face, and the fixed height
  // cuts the face off, so just its upper part is visible. An empty `occupation` is what marks a
  // card as not personal.
  return (
    <section>
      <div className="-mb-3 h-27.5 overflow-hidden rounded-t-[14px]">
        <CardFace isPersonal={occupation !== ''} organization={organization} />
      </div>
      <Card className="relative py-1">
        {rows.map(([label, value]) => (
          <PressableSurface
            key={label}
            disabled={value === ''}
            onClick={() => void copyAndConfirm(value)}
            className="flex min-h-11 w-full items-center gap-2 px-3 text-start"
          >
            <span className="min-w-0 flex-1">
              <LabelledValue label={label} value={value} />
            </span>
            <Icon icon={Copy} size={14} className={value ? 'text-tertiary' : 'invisible'} />
          </PressableSurface>
        ))}
      </Card>
    </section>
  );
}
