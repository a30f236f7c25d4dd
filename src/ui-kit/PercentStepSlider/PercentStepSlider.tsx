import { useLayoutEffect, useRef } from 'react';
import { vibrateBriefly } from '@/platform/haptics';
import { draggedValue, tappedValue } from './sliderSteps';
import { useSliderGestures } from './useSliderGestures';

const COLOURS = { accent: 'text-accent', rise: 'text-rise', fall: 'text-fall' };

interface PercentStepSliderProps {
  /** Name for screen readers. */
  label: string;
  /**
   * Values beyond the limits are shown at the nearer end. Fractions affect only the position of the
   * thumb, not the displayed number.
   */
  value: number;
  /**
   * Called with a whole number. For a percentage of an amount, multiply the amount by
   * `new Decimal(value).div(100)`, which has no rounding errors.
   */
  onChange: (value: number) => void;
  min?: number;
  max?: number;
  /**
   * Values that taps select and drags snap to. Defaults to each quarter of the track; an empty list
   * means none.
   */
  marks?: readonly number[];
  unit?: string;
  /** Formats a value. Defaults to the number with its unit. */
  format?: (value: number) => string;
  /** Whether the values of the marks are displayed below them. */
  markLabels?: boolean;
  colour?: keyof typeof COLOURS;
  disabled?: boolean;
}

const quarters = (min: number, max: number) =>
  [1, 2, 3, 4].map((quarter) => Math.round(min + ((max - min) * quarter) / 4));

/** Slider for a whole number between two limits, such as the share of an amount or a leverage. */
export function PercentStepSlider({
  label,
  value,
  onChange,
  min = 0,
  max = 100,
  marks = quarters(min, max),
  unit = '%',
  format = (number) => `${number}${unit}`,
  markLabels = false,
  colour = 'accent',
  disabled = false,
}: PercentStepSliderProps) {
  const slider = useRef<HTMLDivElement>(null);
  const track = useRef<HTMLDivElement>(null);
  const isDisabled = disabled || min >= max;
  const clampedValue = Math.min(Math.max(min, max), Math.max(min, value));
  const wholeValue = Math.floor(clampedValue);
  const stops = marks.length > 0 ? [...new Set([min, ...marks])] : [];
  const scale = { min, max, stops };
  const fractionOf = (point: number) => (max > min ? (point - min) / (max - min) : 0);

  // Last selected value. Several moves can arrive before `value` is updated.
  const selected = useRef(wholeValue);
  const select = (next: number) => {
    selected.current = next;
    vibrateBriefly();
    onChange(next);
  };

  const moveThumb = (fraction: number) => {
    const moving = slider.current?.getElementsByClassName('slider-moving') ?? [];
    for (const part of moving as Iterable<HTMLElement>)
      part.style.setProperty('--thumb-position', String(fraction));
  };
  const gestures = useSliderGestures(track, {
    disabled: isDisabled,
    thumbPosition: fractionOf(clampedValue),
    // Unlike a drag, also reports the value that is already displayed: the actual `value` may be a
    // fraction, or beyond the limits.
    onTap: (fraction) => select(tappedValue(scale, min + fraction * (max - min))),
    onDrag(fraction) {
      slider.current?.setAttribute('data-dragging', '');
      moveThumb(fraction);
      const next = draggedValue(scale, min + fraction * (max - min));
      if (next !== selected.current) select(next);
    },
    onRelease() {
      slider.current?.removeAttribute('data-dragging');
      moveThumb(fractionOf(clampedValue));
    },
  });
  useLayoutEffect(() => {
    selected.current = wholeValue;
    if (!gestures.isDragging()) moveThumb(fractionOf(clampedValue));
  });

  return (
    <div
      ref={slider}
      {...gestures.handlers}
      data-base-ui-swipe-ignore=""
      className={`slider touch-target ${isDisabled ? 'text-hint' : COLOURS[colour]}`}
    >
      <div ref={track} className="slider-track">
        <div className="slider-line">
          <div className="slider-fill slider-moving" />
        </div>
        {stops.map((mark) => (
          <div
            key={mark}
            className="slider-mark"
            data-reached={wholeValue >= mark || undefined}
            style={{ insetInlineStart: `${fractionOf(mark) * 100}%` }}
          >
            {markLabels && <span className="slider-mark-label">{format(mark)}</span>}
          </div>
        ))}
        <div className="slider-runner slider-moving">
          <input
            type="range"
            aria-label={label}
            aria-valuetext={format(wholeValue)}
            min={min}
            max={max}
            value={wholeValue}
            disabled={isDisabled}
            onChange={(event) => select(event.target.valueAsNumber)}
            className="slider-input"
          />
          <span className="slider-thumb" />
          <span aria-hidden className="slider-bubble">
            {format(wholeValue)}
          </span>
        </div>
      </div>
    </div>
  );
}
