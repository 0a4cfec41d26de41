/* Stands in for the voucher platform's payment dialog. */
window.KzvaleCheckout = class {
  constructor({ monto, orden }) {
    this.dialog = document.createElement('div');
    this.dialog.style.cssText =
      'position:fixed;inset:0;z-index:99999;display:grid;place-items:center;background:#0a0c1c80;font:16px/1.5 system-ui';
    const box = document.createElement('div');
    box.style.cssText = 'width:min(340px,88vw);padding:24px;border-radius:24px;background:#fff;color:#12152b';
    const text = document.createElement('p');
    text.textContent = `Paga $${Number(monto).toFixed(2)} del pedido ${orden} con tu vale.`;
    box.append(text);
    this.result = new Promise((resolve) => {
      for (const [label, Status] of [
        ['Pagar', 1],
        ['El vale falla', 2],
        ['Cancelar', 0],
      ]) {
        const button = document.createElement('button');
        button.type = 'button';
        button.textContent = label;
        button.style.cssText = 'width:100%;min-height:44px;margin-top:10px;border:0;border-radius:99px;font:inherit';
        button.onclick = () => {
          this._destroy();
          resolve(Status ? { Status } : undefined);
        };
        box.append(button);
      }
    });
    this.dialog.append(box);
    document.body.append(this.dialog);
  }
  confirm() {
    return this.result;
  }
  _destroy() {
    this.dialog.remove();
  }
};
