/*
 * Opens a sheet where the user picks the colour and line width of a drawing. The form keeps its
 * own copy of the style, because the sheet gets the style just once, on opening, and would
 * otherwise not show later choices. Each tap updates that copy and passes the whole new style to
 * `onChange`, so there is no save step, and closing the sheet undoes nothing.
 */
import { useState } from 'react';
import { l10nTranslate, useText } from '@/texts';
import { ChoiceButton } from '@/ui-kit/ChoiceButton/ChoiceButton';
import type { DrawingStyle } from '@/ui-kit/chart/drawings/types';
import { openSheet } from '@/ui-kit/Sheet/openSheet';
import { COLOURS, ColourRow } from '../menus/ColourRow';

/** The first colour is the default. With it, each Fibonacci level has a colour of its own. */
const DRAWING_COLOURS = ['#448affff', ...COLOURS.slice(1)] as const;
/** In logical pixels. */
const WIDTHS = [1, 1.5, 2.5, 4];

interface DrawingStyleFormProps {
  readonly style: DrawingStyle;
  readonly onChange: (style: DrawingStyle) => void;
}

/** Applies each change to the chart immediately. */
function DrawingStyleForm({ onChange, style: initialStyle }: DrawingStyleFormProps) {
  const t = useText();
  const [style, setStyle] = useState(initialStyle);
  const change = (part: Partial<DrawingStyle>) => {
    // Merges into the latest copy, not into `initialStyle`. If the user picks a colour and then
    // changes the width from 1 to 2.5, the second call still carries the new colour.
    const changed = { ...style, ...part };
    setStyle(changed);
    onChange(changed);
  };
  const colourName = t('kline_drawColour');
  return (
    <>
      <ColourRow
        label={colourName}
        name={colourName}
        value={style.colour}
        colours={DRAWING_COLOURS}
        onChange={(colour) => change({ colour })}
      />
      <fieldset aria-label={t('kline_drawWidth')} className="my-2 flex flex-wrap gap-2">
        <span className="w-full text-12 text-secondary">{t('kline_drawWidth')}</span>
        {WIDTHS.map((width) => (
          <ChoiceButton
            key={width}
            aria-label={String(width)}
            selected={width === style.width}
            onClick={() => change({ width })}
            className="grid h-11 flex-1 place-items-center rounded-lg border"
          >
            <span className="w-8 rounded-full bg-current" style={{ height: width }} />
          </ChoiceButton>
        ))}
      </fieldset>
    </>
  );
}

/**
 * The promise carries no value: the changes reach the caller through `onChange` while the sheet is
 * open.
 */
export const openDrawingStyle = (style: DrawingStyle, onChange: (style: DrawingStyle) => void) =>
  openSheet<void>({
    title: l10nTranslate('kline_drawStyle'),
    content: () => <DrawingStyleForm style={style} onChange={onChange} />,
  });
