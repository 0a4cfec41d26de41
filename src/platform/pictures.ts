import { Injectable } from '@angular/core';
import { phone } from './phone';
import { askPerson } from './phone-sheet';

/** Width and height of a picture, in pixels. */
const SIZE = 250;

/**
 * The photos and the camera of the phone. The methods return a square JPEG as a data URL, or null when the user
 * cancels.
 */
@Injectable({ providedIn: 'root' })
export class Pictures {
  async fromLibrary(): Promise<string | null> {
    phone.note('pictures', 'fromLibrary');
    const file = await chooseFile();
    return file && squareOf(await createImageBitmap(file));
  }

  async fromCamera(): Promise<string | null> {
    phone.note('pictures', 'fromCamera');
    const stream = await navigator.mediaDevices
      ?.getUserMedia({ video: { facingMode: 'user', width: 640, height: 640 } })
      .catch(() => null);
    try {
      const view = stream ? await play(stream) : drawPerson();
      return (await askPerson('Cámara', { 'Tomar foto': true }, view)) ? squareOf(view) : null;
    } finally {
      for (const track of stream?.getTracks() ?? []) track.stop();
    }
  }
}

function chooseFile(): Promise<File | null> {
  const field = document.createElement('input');
  field.type = 'file';
  field.accept = 'image/*';
  return new Promise((resolve) => {
    field.onchange = () => resolve(field.files?.[0] ?? null);
    field.oncancel = () => resolve(null);
    field.showPicker(); // `click()` would do nothing when the tap is a moment ago
  });
}

async function play(stream: MediaStream): Promise<HTMLVideoElement> {
  const video = document.createElement('video');
  video.muted = video.playsInline = true;
  video.srcObject = stream;
  await video.play();
  return video;
}

/** Draws what the camera shows in a browser without one. */
function drawPerson(): HTMLCanvasElement {
  const { canvas, pen } = drawing();
  const circle = (colour: string, y: number, radius: number) => {
    pen.fillStyle = colour;
    pen.beginPath();
    pen.arc(SIZE / 2, y, radius, 0, 2 * Math.PI);
    pen.fill();
  };
  pen.fillStyle = '#bfe3d0';
  pen.fillRect(0, 0, SIZE, SIZE);
  circle('#0a7547', 250, 90);
  circle('#8a5a3c', 110, 55);
  return canvas;
}

/** Returns the middle of a picture, as a square. */
function squareOf(picture: ImageBitmap | HTMLVideoElement | HTMLCanvasElement): string {
  const [width, height] =
    picture instanceof HTMLVideoElement ? [picture.videoWidth, picture.videoHeight] : [picture.width, picture.height];
  const side = Math.min(width, height);
  const { canvas, pen } = drawing();
  pen.drawImage(picture, (width - side) / 2, (height - side) / 2, side, side, 0, 0, SIZE, SIZE);
  return canvas.toDataURL('image/jpeg', 1);
}

function drawing() {
  const canvas = document.createElement('canvas');
  canvas.width = canvas.height = SIZE;
  return { canvas, pen: canvas.getContext('2d')! };
}
