import { Injectable } from '@angular/core';
import { phone } from './phone';

/** Scans QR codes with the camera, whose picture shows behind the transparent app. Also controls the torch. */
@Injectable({ providedIn: 'root' })
export class QrScanner {
  private stopScan?: () => void;
  private torch = false;
  private picture?: HTMLVideoElement;

  async hasCamera(): Promise<boolean> {
    return phone.hasCamera;
  }
  async show(): Promise<void> {
    phone.note('scanner', 'show');
    this.picture?.remove();
    const picture = (this.picture = document.createElement('video'));
    picture.className = 'camera';
    picture.muted = picture.playsInline = true;
    document.body.prepend(picture);
    // Without a camera, or without permission to use it, the picture stays dark.
    void navigator.mediaDevices
      ?.getUserMedia({ video: { facingMode: 'environment' } })
      .then((stream) => {
        picture.srcObject = stream;
        if (picture.isConnected) void picture.play();
        else stopCamera(picture);
      })
      .catch(() => undefined);
  }
  /** Returns the first code that the camera reads, or null when the scanner is closed before that. */
  scan(): Promise<string | null> {
    phone.note('scanner', 'scan');
    const reading = setInterval(() => this.read(), 300);
    return new Promise((resolve) => {
      const scans = phone.scans.subscribe((text) => finish(text));
      const finish = (text: string | null) => {
        scans.unsubscribe();
        clearInterval(reading);
        this.stopScan = undefined;
        resolve(text);
      };
      this.stopScan = () => finish(null);
    });
  }
  /** Looks for a code in the picture. Not every browser can do that. */
  private async read(): Promise<void> {
    const Detector = (globalThis as { BarcodeDetector?: BarcodeDetectorClass }).BarcodeDetector;
    if (!Detector || !this.picture?.srcObject) return;
    const [code] = await new Detector({ formats: ['qr_code'] }).detect(this.picture).catch(() => []);
    if (code) phone.scans.next(code.rawValue);
  }
  async hide(): Promise<void> {
    phone.note('scanner', 'hide');
    if (this.picture) stopCamera(this.picture);
    this.picture?.remove();
  }
  async destroy(): Promise<void> {
    phone.note('scanner', 'destroy');
    this.stopScan?.();
    if (this.torch) await this.toggleTorch();
  }

  async torchAvailable(): Promise<boolean> {
    return true;
  }
  /** Turns the torch on or off, and returns whether it is on now. */
  async toggleTorch(): Promise<boolean> {
    this.torch = !this.torch;
    phone.note('torch', 'toggle', this.torch);
    return this.torch;
  }
}

type BarcodeDetectorClass = new (options: { formats: string[] }) => {
  detect(picture: HTMLVideoElement): Promise<{ rawValue: string }[]>;
};

function stopCamera(picture: HTMLVideoElement): void {
  for (const track of (picture.srcObject as MediaStream | null)?.getTracks() ?? []) track.stop();
}
