/** There are three levels: department, section and category. */
export interface Category {
  id: string;
  name: string;
  /** Id of the category above; "-1" for a department. */
  parent: string;
  /** Name of a file in `sandbox/public/departamentos`, without ".webp". */
  picture?: string;
  children: Category[];
}

/**
 * Department names are the outer keys, and section names map to plain lists of category names. No
 * ids are written here, because `grow` numbers the entries by their position.
 */
type Tree = Record<string, { picture: string; sections: Record<string, string[]> }>;

const main: Tree = {
  Hombre: {
    picture: 'hombre',
    sections: {
      Deportes: ['Running', 'Básquetbol', 'Fútbol'],
      Calzado: ['Casual'],
      Ropa: ['Playeras', 'Sudaderas', 'Shorts'],
    },
  },
  Mujer: {
    picture: 'mujer',
    sections: {
      Deportes: ['Running', 'Fútbol'],
      Calzado: ['Casual'],
      Ropa: ['Playeras', 'Sudaderas', 'Shorts'],
    },
  },
  Niños: {
    picture: 'ninos',
    sections: { Calzado: ['Running', 'Casual'], Ropa: ['Jerseys', 'Playeras'], 'Regreso a clases': ['Mochilas'] },
  },
  Fútbol: { picture: 'futbol', sections: { Equipo: ['Balones'], Aficionados: ['Jerseys', 'Gorras', 'Playeras'] } },
  Básquetbol: { picture: 'basquet', sections: { Equipo: ['Balones'], Cancha: ['Tenis', 'Shorts'] } },
  Accesorios: { picture: 'accesorios', sections: { 'Para llevar': ['Mochilas'], 'Para el sol': ['Gorras'] } },
  Electrónica: {
    picture: 'electronica',
    sections: { 'Para entrenar': ['Relojes inteligentes'], Audio: ['Bocinas', 'Audífonos'] },
  },
};

const street: Tree = {
  Tenis: { picture: 'tenis', sections: { Urbanos: ['Altos', 'Bajos'], Retro: ['Running'] } },
  Ropa: { picture: 'ropa', sections: { Arriba: ['Playeras', 'Sudaderas'], Abajo: ['Shorts'] } },
  Gorras: { picture: 'gorras', sections: { Estilo: ['Curvas', 'Edición limitada'] } },
  Mochilas: { picture: 'mochilas', sections: { 'Para la calle': ['De diario', 'Viaje corto'] } },
};

/**
 * Numbers the tree depth first with one running counter, so a parent gets its id before its
 * children. From 3001, Hombre is 3001, Deportes 3002, Running 3003, Básquetbol 3004, Fútbol 3005
 * and Calzado 3006. Inserting or moving an entry therefore changes the ids of all that follow it
 * in the same tree.
 */
function grow(tree: Tree, firstId: number): Category[] {
  let id = firstId;
  return Object.entries(tree).map(([name, { picture, sections }]) => {
    // The children are filled in afterwards, because the sections need `department.id` as their
    // parent.
    const department: Category = { id: `${id++}`, name, parent: '-1', picture, children: [] };
    department.children = Object.entries(sections).map(([title, leaves]) => {
      const section: Category = { id: `${id++}`, name: title, parent: department.id, children: [] };
      section.children = leaves.map((leaf) => ({ id: `${id++}`, name: leaf, parent: section.id, children: [] }));
      return section;
    });
    return department;
  });
}

/**
 * The keys are store ids. The first tree takes 3001 to 3054 and the second 7001 to 7020, so no id
 * occurs in both stores. "Playeras" occurs several times, and only the id tells those categories
 * apart.
 */
export const departments: Record<string, Category[]> = { '1': grow(main, 3001), '715839934': grow(street, 7001) };
