import { Injectable } from '@angular/core';
import { phone } from './phone';

/** The camera behind the transparent app, and the torch beside it. */
@Injectable({ providedIn: 'root' })
export class QrScanner {
  private stopScan?: () => void;
  private torch = false;

  async hasCamera(): Promise<boolean> {
    return phone.hasCamera;
  }
  /** Shows the camera's picture behind the app. */
  async show(): Promise<void> {
    phone.note('scanner', 'show');
  }
  /** The first code the camera reads, or null when the scanner is put away before. */
  scan(): Promise<string | null> {
    phone.note('scanner', 'scan');
    return new Promise((resolve) => {
      const scans = phone.scans.subscribe((text) => finish(text));
      const finish = (text: string | null) => {
        scans.unsubscribe();
        this.stopScan = undefined;
        resolve(text);
      };
      this.stopScan = () => finish(null);
    });
  }
  async hide(): Promise<void> {
    phone.note('scanner', 'hide');
  }
  async destroy(): Promise<void> {
    phone.note('scanner', 'destroy');
    this.stopScan?.();
    if (this.torch) await this.toggleTorch();
  }

  async torchAvailable(): Promise<boolean> {
    return true;
  }
  /** Turns the torch on or off; answers whether it shines. */
  async toggleTorch(): Promise<boolean> {
    this.torch = !this.torch;
    phone.note('torch', 'toggle', this.torch);
    return this.torch;
  }
}
