/*
 * Loads the information about one card type and shows it in four sections: supported merchants,
 * fees, limits and a notice. `LoadState` gets the query and hands the loaded type to `CardUsage`,
 * which therefore has no loading state of its own. Amounts are formatted as USD, and the lines of
 * fees and limits are numbered by their position.
 */
import { useQuery } from '@tanstack/react-query';
import type { ReactNode } from 'react';
import type { ScreenProps } from '@/navigation';
import { useReloadVisibleData } from '@/net/http';
import { useText } from '@/texts';
import { LabelledValue } from '@/ui-kit/LabelledValue/LabelledValue';
import { LoadState } from '@/ui-kit/LoadState/LoadState';
import { NavigationBar } from '@/ui-kit/NavigationBar/NavigationBar';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';
import { TitledSection } from '@/ui-kit/TitledSection/TitledSection';
import { type CardTypeInfo, cardTypeInfoQuery } from '../cardTypeInfo';
import { feeRateText } from '../feeRateText';
import { moneyText } from '../records/recordTexts';

/** Merchants that accept a card, with its fees and limits. */
export function CardUsageScreen({ index: id }: ScreenProps<'/zIzavScenesDetailsScreen'>) {
  // The page parameter is named `index`, but it serves as the id of the card type in the query,
  // not as a position in a list.
  const t = useText();
  return (
    <PageFrame
      bar={<NavigationBar title={t('assets_managementCardConsumeScene')} />}
      onRefresh={useReloadVisibleData()}
    >
      <LoadState of={useQuery(cardTypeInfoQuery(id))}>
        {(type) => <CardUsage type={type} />}
      </LoadState>
    </PageFrame>
  );
}

function CardUsage({ type }: { readonly type: CardTypeInfo }) {
  const t = useText();
  // Amounts can be null. They are passed on unchanged, so `moneyText` decides what is shown for
  // them.
  const dollars = (amount: string | null) => moneyText(amount, 'USD');
  // For `openFirstRecharge`, the number 1 means yes and every other value is shown as no.
  const { feeRate, redediCardDesc, cardUsageNotice, openFirstRecharge, maxOpenCardCount } = type;
  // The replacement leaves one space after each comma, so "A,B,  C" becomes "A, B, C" and can wrap
  // between the names. As `\s` also matches line breaks, a break right after a comma is lost,
  // while other breaks survive.
  return (
    <div className="space-y-6 py-3">
      <TitledSection title={t('assets_scenesDetailsSupportList')}>
        <FreeText>{redediCardDesc.replaceAll(/,\s*/g, ', ')}</FreeText>
      </TitledSection>
      <NumberedValues
        title={t('cards_fees')}
        lines={[
          ['assets_rechargeFee', feeRate && feeRateText(feeRate)],
          ['assets_scenesDetailsCardPrice', dollars(type.openCardAmount)],
        ]}
      />
      <NumberedValues
        title={t('cards_limits')}
        lines={[
          ['assets_scenesDetailsQuotaExplainContent1', dollars(type.rechargeMinAmount)],
          ['assets_scenesDetailsQuotaExplainContent2', dollars(type.rechargeMaxAmount)],
          ['assets_scenesDetailsQuotaExplainContent3', maxOpenCardCount],
          [
            'assets_scenesDetailsQuotaExplainContent4',
            t(openFirstRecharge === 1 ? 'assets_scenesDetailsYes' : 'assets_scenesDetailsNo'),
          ],
          ['assets_scenesDetailsQuotaExplainContent5', dollars(type.firstRechargePrice)],
        ]}
      />
      <TitledSection title={t('cards_goodToKnow')}>
        <FreeText>{cardUsageNotice}</FreeText>
      </TitledSection>
    </div>
  );
}

/**
 * An empty text is shown as '--'. `whitespace-pre-line` keeps the line breaks of the text, and
 * `wrap-anywhere` breaks long words that would otherwise run out of the page.
 */
const FreeText = ({ children }: { readonly children: string }) => (
  <p className="wrap-anywhere whitespace-pre-line text-14 text-secondary leading-relaxed">
    {children || '--'}
  </p>
);

interface NumberedValuesProps {
  readonly title: string;
  /** Text keys of the labels, with the values. */
  readonly lines: readonly (readonly [string, ReactNode])[];
}

function NumberedValues({ title, lines }: NumberedValuesProps) {
  const t = useText();
  // The number is the index plus one, so the third limit starts with "3." and an inserted line
  // renumbers those after it. The text key is also the React key and must be unique within a list.
  return (
    <TitledSection title={title}>
      <div className="space-y-2">
        {lines.map(([label, value], index) => (
          <LabelledValue key={label} label={`${index + 1}. ${t(label)}`} value={value} />
        ))}
      </div>
    </TitledSection>
  );
}
