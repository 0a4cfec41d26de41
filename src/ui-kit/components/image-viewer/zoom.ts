const MOST = 3;

export interface Point {
  x: number;
  y: number;
}

/** How far a picture is zoomed and moved. Moves start from where the last gesture ended. */
export class Zoom {
  scale = 1;
  x = 0;
  y = 0;
  private start = { scale: 1, x: 0, y: 0 };

  get isZoomed(): boolean {
    return this.scale !== 1;
  }

  /** Two fingers: how much farther apart they are than at the start, and how far their middle has moved. */
  pinch(ratio: number, moved: Point): void {
    this.scale = Math.min(Math.max(this.start.scale * ratio, 1), MOST);
    this.x = this.start.x + moved.x / this.scale;
    this.y = this.start.y + moved.y / this.scale;
  }

  /** One finger moves the zoomed picture, but not out of its place. */
  pan(moved: Point, size: { width: number; height: number }): void {
    const hold = (offset: number, length: number) => {
      const margin = (length * this.scale - length) / 4;
      return Math.min(Math.max(Math.floor(offset), -margin), margin);
    };
    this.x = hold(this.start.x + moved.x, size.width);
    this.y = hold(this.start.y + moved.y, size.height);
  }

  /** A double tap zooms in, and out again. */
  toggle(): void {
    this.scale = this.isZoomed ? 1 : 2;
    this.settle();
  }

  /** A gesture has ended. A picture that isn't zoomed goes back to its place. */
  settle(): void {
    if (!this.isZoomed) this.x = this.y = 0;
    this.start = { scale: this.scale, x: this.x, y: this.y };
  }

  get transform(): string {
    return `scale(${this.scale}) translate(${this.x}px, ${this.y}px)`;
  }
}
