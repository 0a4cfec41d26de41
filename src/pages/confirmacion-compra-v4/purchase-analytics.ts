import { inject, Injectable } from '@angular/core';
import type { Order } from '@services/api/records/cart';
import { ApiResourcesProvider } from '@services/api/resources';
import { AppsflyerProvider } from '@services/foundation/appsflyer';
import { ProductTrails } from '@services/shop/product-trails';
import { firstValueFrom } from 'rxjs';

/** Reports a purchase to the attribution service. */
@Injectable({ providedIn: 'root' })
export class PurchaseAnalytics {
  private readonly api = inject(ApiResourcesProvider);
  private readonly appsflyer = inject(AppsflyerProvider);
  private readonly trails = inject(ProductTrails);

  async report(order: Order): Promise<void> {
    const history = await firstValueFrom(this.api.findOrderHistory({ pageNumber: 1, pageSize: 3 }));
    const lines = order.orderItem ?? [];
    const parents = lines.flatMap((line) => line.catalogEntryView?.parentCatalogEntryID ?? []);
    const products = (await firstValueFrom(this.api.findProductsByIds(parents))).catalogEntryView ?? [];
    const trails = await this.trails.breadCrumbsByProduct();
    /** Returns the categories through which the customer came to the product. */
    const trailOf = (id?: string) => {
      const known = id && products.some(({ uniqueID }) => uniqueID === id);
      return known ? trails[id] : undefined;
    };
    const payload = {
      af_content_id: lines.map((line) => line.catalogEntryView?.uniqueID),
      af_content_type: lines.map((line) => trailOf(line.catalogEntryView?.parentCatalogEntryID)),
      af_order_id: order.orderId,
      af_receipt_id: order.orderId,
      af_price: order.grandTotal,
      af_quantity: lines.map(({ quantity }) => quantity),
      af_revenue: order.grandTotal,
    };
    if (Number(history.recordSetCount ?? 0) <= 1) this.appsflyer.trackFirstPurchase(payload);
    else this.appsflyer.trackPurchase(payload);
  }
}
