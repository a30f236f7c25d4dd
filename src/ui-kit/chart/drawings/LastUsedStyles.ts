import type { Scene } from '../scene/Scene';
import { toolFor } from './sketchOf';
import type { Drawing, DrawingStyle, DrawingTool } from './types';

const DEFAULT_WIDTH = 1.5;

/** Remembers the style that the user has last chosen for each tool. New drawings start with it. */
export class LastUsedStyles {
  private readonly changed = new Map<DrawingTool, DrawingStyle>();

  remember({ tool }: Drawing, style: DrawingStyle) {
    this.changed.set(tool, style);
  }

  of(tool: DrawingTool, scene: Scene): DrawingStyle {
    const colour = scene.config.draw.drawLine.paint.color;
    const defaultStyle = { colour, width: DEFAULT_WIDTH, ...toolFor({ tool })?.style?.(scene) };
    return this.changed.get(tool) ?? defaultStyle;
  }
}
