const MAX_SCALE = 3;

export interface Point {
  x: number;
  y: number;
}

/** How far a picture is zoomed and moved. Each gesture continues where the last one ended. */
export class Zoom {
  scale = 1;
  x = 0;
  y = 0;
  private start = { scale: 1, x: 0, y: 0 };

  get isZoomed(): boolean {
    return this.scale !== 1;
  }

  /**
   * `ratio`: the distance between the two fingers compared to the start. `moved`: how far the point between them has
   * moved.
   */
  pinch(ratio: number, moved: Point): void {
    this.scale = Math.min(Math.max(this.start.scale * ratio, 1), MAX_SCALE);
    this.x = this.start.x + moved.x / this.scale;
    this.y = this.start.y + moved.y / this.scale;
  }

  /** Moves a zoomed picture within its margins. */
  pan(moved: Point, size: { width: number; height: number }): void {
    const hold = (offset: number, length: number) => {
      const margin = (length * this.scale - length) / 4;
      return Math.min(Math.max(Math.floor(offset), -margin), margin);
    };
    this.x = hold(this.start.x + moved.x, size.width);
    this.y = hold(this.start.y + moved.y, size.height);
  }

  toggle(): void {
    this.scale = this.isZoomed ? 1 : 2;
    this.settle();
  }

  /** Ends a gesture. A picture that isn't zoomed goes back to the middle. */
  settle(): void {
    if (!this.isZoomed) this.x = this.y = 0;
    this.start = { scale: this.scale, x: this.x, y: this.y };
  }

  get transform(): string {
    return `scale(${this.scale}) translate(${this.x}px, ${this.y}px)`;
  }
}
