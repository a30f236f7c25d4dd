/*
 * Checks that stored chart settings survive saving and loading, and how a chart's settings object
 * treats them. The first group calls single codecs with JSON in its usual, shortened or faulty
 * forms. The second works mostly through `testChart`, whose second argument is a map that serves
 * as the storage: two charts given the same map see each other's saved settings, while a new map
 * starts empty. The last test covers the rounding of alpha values.
 */
import { describe, expect, test } from 'vitest';
import { log } from '@/platform/log';
import { randomCandles } from '../testing/randomCandles';
import { testChart, testTheme } from '../testing/testChart';
import { chartConfigCodec } from './chartConfig';
import { colour, readColour, withAlpha } from './colour';
import { defaultChartConfig } from './defaultConfig';
import { gestureConfigCodec } from './gestureConfigCodec';
import { indicatorKeysCodec } from './IndicatorKey';
import { borderSide, corners, insets, rect } from './shapeCodecs';
import { lineConfigCodec, textAreaConfigCodec } from './styleCodecs';
import { textStyleCodec } from './textStyleCodec';

describe('codecs of stored values', () => {
  // These rows hold JSON in exactly the form that the codecs write, so it must come back
  // unchanged. Equal sides are stored by axis, unequal ones by side, and zero insets as an empty
  // object.
  test.each([
    [insets, { horizontal: 8, vertical: 0 }, { left: 8, top: 0, right: 8, bottom: 0 }],
    [insets, { left: 1, top: 2, right: 3, bottom: 4 }, { left: 1, top: 2, right: 3, bottom: 4 }],
    [insets, {}, { left: 0, top: 0, right: 0, bottom: 0 }],
    [colour, '0x802196f3', '#2196f380'],
    [
      corners,
      { topLeft: 4, topRight: '4.0:2.0', bottomLeft: null, bottomRight: null },
      {
        topLeft: { x: 4, y: 4 },
        topRight: { x: 4, y: 2 },
        bottomLeft: { x: 0, y: 0 },
        bottomRight: { x: 0, y: 0 },
      },
    ],
    [
      indicatorKeysCodec,
      ['ma:ma', 'a:'],
      [
        { id: 'ma', label: 'ma' },
        { id: 'a', label: '' },
      ],
    ],
  ])('write the same JSON that they have read: case %#, $1', (codec, json, value) => {
    expect(codec.read(json)).toEqual(value);
    // The rows mix codecs of different types, so no single value type fits `write`; the cast to
    // `never` satisfies them together.
    expect(codec.write(value as never)).toEqual(json);
  });

  // These forms are accepted but not necessarily written back the same way. Just the listed
  // members are compared, so a row can leave out the rest. In the last row, four keys give three
  // because two share the id `ma`, and the key without an id becomes `unknown`.
  test.each([
    [insets, { horizontal: 4 }, { left: 4, right: 4, top: 0, bottom: 0 }],
    [insets, { left: '3' }, { left: 3, right: 0 }],
    [corners, { topLeft: '1:2:3' }, { topLeft: { x: 0, y: 0 } }],
    [rect, { left: 10, top: 20, width: 30, height: 40 }, { right: 40, bottom: 60 }],
    [rect, { right: 5 }, { right: 0 }],
    [borderSide, {}, { width: 0, style: 'none' }],
    [borderSide, { color: '#ff0000' }, { color: '#ff0000ff', width: 1, style: 'solid' }],
    [lineConfigCodec, {}, { dashes: [3, 3], paint: { strokeWidth: 0.5 } }],
    [lineConfigCodec, { type: 'Dashed', paint: {} }, { type: 'solid', paint: { strokeWidth: 0 } }],
    [textStyleCodec, { fontWeight: 'bold', fontSize: '11' }, { fontWeight: 'w700', fontSize: 11 }],
    [textAreaConfigCodec, {}, { style: { color: '#000000ff', fontSize: 20 } }],
    [gestureConfigCodec, { scaleSpeed: 45, loadMoreWhenNoEnoughCandles: 7.9 }, { scaleSpeed: 30 }],
    [indicatorKeysCodec, ['ma:ma', 'boll', 'ma:MA', ':x'], { length: 3, 2: { id: 'unknown' } }],
  ])('read alternative and incomplete forms: case %#, $1', (codec, json, value) => {
    expect(codec.read(json)).toMatchObject(value);
  });

  // After `0x`, missing leading digits count as zeros, so `0x2196f3` gets alpha 00 and is fully
  // transparent. Six digits after `#` get alpha ff instead.
  test.each([
    ['#2196F3', '#2196f3ff'],
    ['0x2196f3', '#2196f300'],
    ['0xzz', null],
    ['  ', null],
  ])('read the colour %s as %s', (text, value) => {
    expect(readColour(text)).toBe(value);
    // Invalid digits give null after `0x` but throw without it. This doesn't depend on the row and
    // is simply repeated.
    expect(() => readColour('#zz')).toThrow();
  });
});

describe('chart configuration', () => {
  // Shared by the tests below, so none of them may change it.
  const config = defaultChartConfig(testTheme());

  test('is the same after saving and loading', () => {
    // Going through JSON text matters: `stringify` drops undefined members and turns NaN into
    // null, so a value that can't really be stored would show up as a difference.
    const stored = JSON.parse(JSON.stringify(chartConfigCodec.write(config)));
    expect(chartConfigCodec.read(stored)).toEqual(config);
    // Pins the order of the keys too, which follows the order of the members in the codec.
    expect(Object.keys(stored).slice(0, 7).join()).toBe(
      'key,grid,setting,gesture,cross,draw,tooltip',
    );
    expect(stored.sub).toEqual(['volMa:volMa']);
  });

  test('is saved with all properties of its text styles, except whether a text is underlined', () => {
    const stored = chartConfigCodec.write(config) as { tooltip: { style: object } };
    // Compares entries rather than an object, so the order counts as well. A missing decoration
    // colour is written as null and not left out.
    expect(Object.entries(stored.tooltip.style).slice(3)).toEqual([
      ['fontStyle', 'normal'],
      ['height', 1.4],
      ['fontWeight', 'w400'],
      ['textBaseline', 'ideographic'],
      ['decoration', 'none'],
      ['decorationColor', null],
      ['decorationStyle', 'solid'],
    ]);
    // An underline is read but written as `none`, whereas its colour is kept: `#ff0000` gets alpha
    // ff and is stored as `0xffff0000`.
    const underlined = textStyleCodec.read({ decoration: 'underline', decorationColor: '#ff0000' });
    expect(textStyleCodec.write(underlined)).toMatchObject({
      decoration: 'none',
      decorationColor: '0xffff0000',
    });
  });

  test('uses the current font size for the latest price, even if another size was saved', () => {
    const stored = new Map<string, string>();
    // Changing a setting also saves, which is what puts an entry into the map.
    testChart([], stored).settings.changeCandle({ showCountDown: false });
    const [key = '', text = ''] = [...stored][0] ?? [];
    // Imitates settings saved with a smaller font. The replacement relies on JSON without spaces
    // after the colons.
    stored.set(key, text.replaceAll('"fontSize":12', '"fontSize":10'));
    const { candle } = testChart([], stored).settings.config;
    // Shows that the edited text was really loaded; with the default settings, the font sizes
    // below would prove nothing.
    expect(candle.showCountDown).toBe(false);
    expect([candle.latest.text, candle.countDown].map(({ style }) => style.fontSize)).toEqual([
      12, 12,
    ]);
  });

  test("saves the user's choices, separately for each theme", () => {
    const stored = new Map<string, string>();
    const chart = testChart([], stored);
    chart.settings.addIndicator('main', { id: 'ema', label: 'ema' });
    chart.settings.changeCandle({ showCountDown: false });
    chart.settings.changeSetting({ showYAxisTick: false });
    expect([...stored.keys()]).toEqual(['kline_config_key-1-dark']);
    // A second chart on the same map reads what the first one saved, as after a restart.
    const next = testChart([], stored).settings.config;
    expect(next.main.map(({ id }) => id)).toEqual(['ma', 'ema']);
    expect(next).toMatchObject({
      candle: { showCountDown: false },
      setting: { showYAxisTick: false },
    });

    // Switching to a theme without saved settings keeps the main indicators and `mainRect`, while
    // `showCountDown` returns to its default and the colours come from the new theme.
    chart.settings.applyTheme(testTheme('light', '#ffffff'));
    const light = chart.settings.config;
    expect(light.main).toEqual(next.main);
    expect(light).toMatchObject({
      key: 'kline_config_key-1-light',
      candle: { showCountDown: true },
      setting: { longColor: '#ffffffff', mainRect: next.setting.mainRect },
    });
  });

  test('loads what another chart has saved, unless there are unsaved changes', () => {
    const stored = new Map<string, string>();
    // Both charts exist before anything is saved, so the first can learn of the `ema` indicator
    // only by reloading.
    const [chart, other] = [testChart([], stored), testChart([], stored)];
    chart.settings.save();
    other.settings.addIndicator('main', { id: 'ema', label: 'ema' });
    chart.settings.reload();
    expect(chart.settings.indicators.main.map(({ spec }) => spec.key.id)).toEqual(['ma', 'ema']);
    // An unsaved change must win over the stored settings, so this reload leaves the width at 3.
    chart.settings.changeWithoutSaving({ candleWidth: 3 });
    chart.settings.reload();
    expect(chart.settings.config.setting.candleWidth).toBe(3);
  });

  test('restores the height that the user has set when a temporary height ends', () => {
    const chart = testChart([]);
    // Pairs the height in use with the height to return to. During the override they differ, 700
    // against 360, even after the width is set.
    const heights = () => [chart.state.getState().mainHeight, chart.savedHeight];
    chart.overrideHeight(700);
    chart.setChartWidth(400);
    expect(heights()).toEqual([700, 360]);
    chart.overrideHeight(null);
    expect(heights()).toEqual([360, 360]);
  });

  test('uses the colours of the current theme, whatever was saved', () => {
    const stored = new Map<string, string>();
    // The opacity isn't a theme colour, so it must survive the load that replaces `longColor`.
    testChart([], stored).settings.changeSetting({ longColor: '#00000000', opacity: 0.3 });
    const { setting } = testChart([], stored).settings.config;
    expect(setting).toMatchObject({ longColor: '#123456ff', opacity: 0.3 });
  });

  // The three texts fail differently: a key that isn't a string, an array in place of an object,
  // and text that can't be parsed.
  test.each(['{"key": 1}', '[]', 'no JSON'])(
    'falls back to the default if %s is stored',
    (text) => {
      const { settings } = testChart([], new Map([['kline_config_key-1-dark', text]]));
      expect(settings.config.main).toEqual(config.main);
      expect(log.recent().at(-1)?.text).toContain('getKlineConfig error:');
    },
  );

  // With room for one, adding `ema` pushes out the default `ma`. The unknown indicator that
  // follows must neither appear nor push out `ema`.
  test('removes the indicator that was added first when there are too many', () => {
    const { settings } = testChart(randomCandles({ count: 30 }));
    settings.changeSetting({ mainChartIndicatorMaxCount: 1 });
    settings.addIndicator('main', { id: 'ema', label: 'ema' });
    settings.addIndicator('main', { id: 'unheard of', label: '' });
    expect(settings.indicators.main.map(({ spec }) => spec.key.id)).toEqual(['ema']);
  });
});

// 0.5 × 255 = 127.5 rounds to 128, which is `80`; 0.1 × 255 = 25.5 rounds to 26, which is `1a`.
test('rounds the alpha value of a colour half up', () => {
  expect([withAlpha('#448affff', 0.5), withAlpha('#000000ff', 0.1)]).toEqual([
    '#448aff80',
    '#0000001a',
  ]);
});
