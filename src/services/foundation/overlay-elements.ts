import { defineCustomElement as defineAlert } from '@ionic/core/components/ion-alert.js';
import { defineCustomElement as defineLoading } from '@ionic/core/components/ion-loading.js';
import { defineCustomElement as defineModal } from '@ionic/core/components/ion-modal.js';
import { defineCustomElement as definePopover } from '@ionic/core/components/ion-popover.js';

// These elements are large, so `overlays.ts` loads this file only when it needs them.
defineAlert();
defineLoading();
defineModal();
definePopover();

export { alertController, loadingController, modalController, popoverController } from '@ionic/core/components';
