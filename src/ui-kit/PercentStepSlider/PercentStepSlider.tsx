import { useLayoutEffect, useRef } from 'react';
import { tick } from '@/platform/haptics';
import { draggedValue, tappedValue } from './sliderSteps';
import { useTrackFinger } from './useTrackFinger';

const COLOURS = { accent: 'text-accent', rise: 'text-rise', fall: 'text-fall' };

interface PercentStepSliderProps {
  /** What it sets, for those who can't see it. */
  label: string;
  /** Beyond the limits it stands at the nearer end; a part of a step shows in the thumb only. */
  value: number;
  /** Always a whole number: as an exact share it is `new Decimal(value).div(100)`. */
  onChange: (value: number) => void;
  min?: number;
  max?: number;
  /** Where a tap ends and a drag halts: each quarter of the way, unless others are given, or none. */
  marks?: readonly number[];
  unit?: string;
  /** Instead of the number and its unit. */
  format?: (value: number) => string;
  /** Writes the values of the marks under them. */
  markLabels?: boolean;
  colour?: keyof typeof COLOURS;
  disabled?: boolean;
}

const quarters = (min: number, max: number) =>
  [1, 2, 3, 4].map((quarter) => Math.round(min + ((max - min) * quarter) / 4));

/** For a share of an amount, a leverage, and whatever else is a whole number between two limits. */
export function PercentStepSlider({
  label,
  value,
  onChange,
  min = 0,
  max = 100,
  marks = quarters(min, max),
  unit = '%',
  format = (shown) => `${shown}${unit}`,
  markLabels = false,
  colour = 'accent',
  disabled = false,
}: PercentStepSliderProps) {
  const slider = useRef<HTMLDivElement>(null);
  const track = useRef<HTMLDivElement>(null);
  const isDisabled = disabled || min >= max;
  const position = Math.min(Math.max(min, max), Math.max(min, value));
  const whole = Math.floor(position);
  const stops = marks.length > 0 ? [...new Set([min, ...marks])] : [];
  const scale = { min, max, stops };
  const placeOf = (at: number) => (max > min ? (at - min) / (max - min) : 0);

  // Several moves can come in before the owner's new value does.
  const chosen = useRef(whole);
  const choose = (next: number) => {
    if (next === chosen.current) return;
    chosen.current = next;
    tick();
    onChange(next);
  };

  const moveThumb = (at: number) => {
    const moving = slider.current?.getElementsByClassName('slider-moving') ?? [];
    for (const part of moving as Iterable<HTMLElement>) part.style.setProperty('--at', String(at));
  };
  const finger = useTrackFinger(track, {
    disabled: isDisabled,
    at: placeOf(position),
    onTap: (at) => choose(tappedValue(scale, min + at * (max - min))),
    onDrag(at) {
      slider.current?.setAttribute('data-dragging', '');
      moveThumb(at);
      choose(draggedValue(scale, min + at * (max - min)));
    },
    onRelease() {
      slider.current?.removeAttribute('data-dragging');
      moveThumb(placeOf(position));
    },
  });
  useLayoutEffect(() => {
    chosen.current = whole;
    if (!finger.isDragging()) moveThumb(placeOf(position));
  });

  return (
    <div
      ref={slider}
      {...finger.handlers}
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
            data-reached={whole >= mark || undefined}
            style={{ insetInlineStart: `${placeOf(mark) * 100}%` }}
          >
            {markLabels && <span className="slider-mark-label">{format(mark)}</span>}
          </div>
        ))}
        <div className="slider-runner slider-moving">
          <input
            type="range"
            aria-label={label}
            aria-valuetext={format(whole)}
            min={min}
            max={max}
            value={whole}
            disabled={isDisabled}
            onChange={(event) => choose(event.target.valueAsNumber)}
            className="slider-input"
          />
          <span className="slider-thumb" />
          <span aria-hidden className="slider-bubble">
            {format(whole)}
          </span>
        </div>
      </div>
    </div>
  );
}
